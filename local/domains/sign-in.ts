import { z } from 'zod'
import { findAccount, findUserByEmail } from '../core/people/accounts.ts'
import type { Call } from '../core/server/call.ts'
import type { Module } from '../core/server/module.ts'
import { newUser } from '../core/people/new-user.ts'
import { giveCode, redeemCode } from '../core/people/one-time-codes.ts'
import type { StoredUser } from '../core/people/people.ts'
import { refuse } from '../core/server/refusal.ts'
import {
  checkCrossSiteToken,
  closeSession,
  giveCrossSiteToken,
  openBearerSession,
  openCookieSession,
} from '../core/people/sessions.ts'
import type { World } from '../core/world/world.ts'

const clientType = z.enum(['web', 'desktop']).default('web')

const SESSION = z.object({
  code: z.string(),
  client_type: clientType,
  referral_code: z.string().nullish(),
  baa_accepted: z.boolean().default(false),
  terms_accepted: z.boolean().default(false),
})

type Consent = Pick<z.output<typeof SESSION>, 'baa_accepted' | 'terms_accepted' | 'referral_code'>

export const signIn: Module = ({ api, app, world }) => {
  app.get('/sanctum/csrf-cookie', (context) => {
    giveCrossSiteToken(context)
    return context.body(null, 204)
  })

  api.open.post('auth/sorvanta/session', (call) => {
    checkCrossSiteToken(call)
    const { code, client_type, ...consent } = call.read(SESSION)
    const email = redeemCode(world, 'login', code) ?? refuse('invalid_credentials')
    return openSession(
      call,
      findUserByEmail(world, email) ?? firstOpening(world, email, consent),
      client_type,
    )
  })

  api.unguarded.post('auth/dev-login', (call) => {
    const { email, client_type, ...consent } = call.read(
      SESSION.omit({ code: true }).extend({ email: z.string() }),
    )
    if (!findAccount(world, email)) refuse('not_found')
    return openSession(
      call,
      findUserByEmail(world, email) ?? firstOpening(world, email, consent),
      client_type,
    )
  })

  api.unguarded.post('auth/token/exchange', (call) => {
    const { code } = call.read(z.object({ code: z.string() }))
    const userId = redeemCode(world, 'desktop', code) ?? refuse('validation_failed')
    const user = world.collection('users').get(Number(userId)) ?? refuse('validation_failed')
    noteDesktop(world, user)
    return { token: openBearerSession(world, user.id) }
  })

  api.open.post('auth/logout', closeSession)
  api.open.post('auth/token/revoke', closeSession)
}

function openSession(call: Call, user: StoredUser, client: 'web' | 'desktop') {
  if (user.is_deleted) refuse('account_deleted')
  if (client === 'desktop')
    return { result: 'authenticated', code: giveCode(call.world, 'desktop', String(user.id), 300_000) }
  openCookieSession(call, user.id)
  return { result: 'authenticated' }
}

/** Makes the user of an account, with the agreements accepted at sign-up. */
function firstOpening(world: World, email: string, consent: Consent): StoredUser {
  const account = findAccount(world, email) ?? refuse('invalid_credentials')
  if (account.refusal) refuse(account.refusal)
  const now = world.clock.time()
  const user = newUser(world, {
    name: account.name,
    email_address: account.id,
    password: account.password ?? '',
    baa_covered: consent.baa_accepted,
    baa_accepted_at: consent.baa_accepted ? now : null,
    baa_source: consent.baa_accepted ? 'scribe' : null,
    accepted_current_terms: consent.terms_accepted,
    terms_accepted_at: consent.terms_accepted ? now : null,
  })
  world.collection('accounts').remove(account.id)
  const referrer = world.collection('referrals').find((it) => it.referral_code === consent.referral_code)
  if (referrer) referrer.registered_count += 1
  return user
}

/** The set-up list knows the desktop application from its first session on. */
function noteDesktop(world: World, user: StoredUser): void {
  const now = world.clock.time()
  user.desktop_active = true
  user.desktop_first_opened_at ??= now
  user.onboarding.desktop_app_completed_at ??= now
  user.onboarding.desktop_app_method = 'installed'
}
