import { deleteCookie, getCookie } from 'hono/cookie'
import { z } from 'zod'
import { findUserByEmail } from '../core/people/accounts.ts'
import type { Module } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'
import { checkCrossSiteToken, giveCookie, openCookieSession } from '../core/people/sessions.ts'

const LINK_COOKIE = 'quillmere_link'
const LINK_SECONDS = 900

/**
 * The partner's codes, as the page at `/quillmere` offers them: what happens, `~`, and the address that Quillmere
 * knows the person by, and has confirmed. They work as often as one likes.
 */
export const quillmere: Module = ({ api, world }) => {
  api.open.post('auth/quillmere/session', (call) => {
    checkCrossSiteToken(call)
    const { code } = call.read(z.object({ code: z.string() }))
    const [what = '', email = ''] = code.split('~')
    if (what === 'sign_in_to_link')
      giveCookie(call.context, LINK_COOKIE, email, { httpOnly: true, maxAge: LINK_SECONDS })
    if (what !== 'signed_in') refuse(REFUSALS.find((known) => known === what) ?? 'validation_failed')
    const user = findUserByEmail(world, email) ?? refuse('not_found')
    openCookieSession(call, user.id)
    return { result: 'authenticated' }
  })

  api.post('auth/quillmere/link', (call) => {
    const email = getCookie(call.context, LINK_COOKIE) ?? refuse('quillmere_link_expired')
    if (email !== call.user.email_address) refuse('quillmere_link_email_mismatch')
    deleteCookie(call.context, LINK_COOKIE, { path: '/' })
  })
}

const REFUSALS = [
  'sign_in_to_link',
  'email_linked_to_other_clinic',
  'quillmere_login_unavailable',
  'account_deleted',
]
