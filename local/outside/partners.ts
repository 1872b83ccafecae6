/*
 * Serves pages of links that stand for two outside services and lead to handoff addresses under
 * `world.webOrigin`. A Sorvanta link goes through `/sorvanta/open`, which makes a code and
 * redirects with it. A Quillmere link needs no such step, because its code is put together from an
 * outcome and an email.
 */
import { html } from 'hono/html'
import type { Module } from '../core/server/module.ts'
import { giveCode } from '../core/people/one-time-codes.ts'
import { page } from './page.ts'

const CODE_LIFETIME_MS = 60_000

/**
 * The first of each pair goes into the code, the second is the text of its link.
 */
const QUILLMERE_CODES = [
  ['signed_in', 'Signed in at once'],
  ['sign_in_to_link', 'Asks to sign in once, then links'],
  ['email_linked_to_other_clinic', 'Refused: linked to another clinic'],
  ['quillmere_login_unavailable', 'Refused: not available right now'],
  ['account_deleted', 'Refused: account deleted'],
]

/** Pages of the sibling product and of the partner: they open Halvend already signed in. */
export const partners: Module = ({ app, world }) => {
  const users = world.collection('users')

  app.get('/sorvanta/settings/account', () =>
    page('Sorvanta: your account', 'Here you would change your password.'),
  )

  // Codes hold for a minute only, so each click makes a fresh one.
  app.get('/sorvanta/open', (context) => {
    const { email = '', redirectTo, client } = context.req.query()
    const query = new URLSearchParams({ code: giveCode(world, 'login', email, CODE_LIFETIME_MS) })
    // Passed on only when given, so the handoff address never carries an empty parameter.
    if (redirectTo) query.set('redirectTo', redirectTo)
    if (client) query.set('client', client)
    return context.redirect(`${world.webOrigin}/auth/sorvanta/handoff/?${query.toString()}`)
  })

  // Registered after the two exact Sorvanta routes: Hono tries routes in order, and this pattern
  // matches their paths too.
  app.get('/sorvanta/*', () => {
    const known = users.filter(({ is_deleted }) => !is_deleted)
    const people = [
      ...known.map(({ name, email_address }) => ({ name, email: email_address })),
      ...world
        .collection('accounts')
        .all()
        .map(({ name, id }) => ({ name, email: id })),
    ]
    // Unencoded, a `+` in an email would arrive as a space.
    const link = (email: string) => `/sorvanta/open?email=${encodeURIComponent(email)}`
    const rows = people.map(({ name, email }) => html`<p><a href="${link(email)}">as ${name}</a></p>`)
    return page('Sorvanta: open Halvend', rows)
  })

  app.get('/quillmere', () => {
    const email = users.get(6)?.email_address ?? users.all()[0]?.email_address ?? ''
    // For `signed_in` and `a@b` the code is `signed_in~a@b`, sent as `signed_in~a%40b`.
    const link = (code: string) =>
      `${world.webOrigin}/auth/quillmere/handoff/?code=${encodeURIComponent(`${code}~${email}`)}`
    return page('Quillmere: open Halvend', [
      html`<p>Quillmere knows you as ${email}.</p>`,
      ...QUILLMERE_CODES.map(([code = '', what]) => html`<p><a href="${link(code)}">${what}</a></p>`),
    ])
  })
}
