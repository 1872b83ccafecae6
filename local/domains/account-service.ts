/*
 * Registers the routes for signing in, opening an account and resetting a password. A sign-in
 * gives an access token, kept in `account_tokens`, which the client sends back as a Bearer token.
 * With it the client gets a short-lived login code, after the second factor where the token awaits
 * one. Confirming an address and resetting a password work through codes sent by mail instead.
 * `refuse` does not return, so the lines after it can rely on what was tested.
 */
import { z } from 'zod'
import { type Account, findAccount, findUserByEmail } from '../core/people/accounts.ts'
import type { Call } from '../core/server/call.ts'
import { sendMail } from '../core/practice/mail.ts'
import type { Module } from '../core/server/module.ts'
import { giveCode, redeemCode } from '../core/people/one-time-codes.ts'
import { invalid, refuse } from '../core/server/refusal.ts'
import { newSecret } from '../core/people/sessions.ts'
import { emailAddress } from '../core/server/values.ts'
import type { World } from '../core/world/world.ts'

const MINUTE_MS = 60_000
const HOUR_MS = 3_600_000

/**
 * The id is the secret the client sends, and `email` holds the account's id, which is the address
 * in lower case.
 */
type AccountToken = { id: string; email: string; awaits_one_time_code: boolean }

declare module '../core/world/world.ts' {
  interface Collections {
    account_tokens: AccountToken
  }
}

/** The accounts of the sibling product, which every sign-in begins with. Its keys are in camelCase. */
export const accountService: Module = ({ api, world }) => {
  const tokens = world.collection('account_tokens')

  api.unguarded.post('auth/login', (call) => {
    const { email, password } = call.read(z.object({ email: z.string(), password: z.string() }))
    // Counted before the password is compared, so wrong attempts count too; a right one clears the
    // count below.
    world.limits.count(`login:${email}`, 10, MINUTE_MS)
    const account = findAccount(world, email)
    // An unknown address, an account without a password and a wrong password all get the same
    // refusal.
    if (!account?.password || account.password !== password) refuse('invalid_credentials')
    world.limits.forget(`login:${email}`)
    return signedIn(world, account, Boolean(findUserByEmail(world, email)?.one_time_code))
  })

  api.unguarded.post('auth/google', (call) => {
    const { googleToken } = call.read(z.object({ googleToken: z.string() }))
    const { email, name } = readGoogleToken(googleToken)
    // A first sign-in opens an account with null as its password. `auth/login` refuses such an
    // account until a password is set.
    return signedIn(world, findAccount(world, email) ?? openAccount(world, email, name, null), false)
  })

  api.unguarded.post('auth/two-factor-authentication/challenge', (call) => {
    const token = requireToken(call)
    const { one_time_password } = call.read(z.object({ one_time_password: z.string() }))
    // Where no user has this address, the right side is undefined, and no input matches it.
    if (one_time_password !== findUserByEmail(world, token.email)?.one_time_code)
      invalid({ one_time_password: 'The code is not valid.' })
    token.awaits_one_time_code = false
  })

  api.unguarded.post('oauth/login-code', (call) => {
    const token = requireToken(call)
    // This ties the steps together: after a login with a second factor, the challenge has to
    // succeed before a code is given.
    if (token.awaits_one_time_code) refuse('two_factor_required')
    return { code: giveCode(world, 'login', token.email, MINUTE_MS) }
  })

  api.unguarded.post('auth/register', (call) => {
    const input = call.read(REGISTRATION)
    // The captcha token may be left out, but one that is sent must have this prefix.
    if (input.captchaToken !== undefined && !input.captchaToken.startsWith('local-turnstile-'))
      refuse('Invalid_turnstile_token_exception')
    if (findAccount(world, input.email)) invalid({ email: 'This address has an account already.' })
    const account = openAccount(world, input.email, input.fullName, input.password)
    // Without confirmation the new account is signed in at once. Otherwise the answer holds no
    // access token, and the mailed link carries a login code given for 24 * 3,600,000 = 86,400,000
    // ms.
    if (!world.settings.sign_up_needs_confirmation)
      return { accessToken: signedIn(world, account, false).accessToken, verified: true }
    const code = giveCode(world, 'login', account.id, 24 * HOUR_MS)
    sendMail(world, {
      to: input.email,
      subject: 'Confirm your email address',
      text: `Hello ${input.fullName}, confirm your address here: ${world.webOrigin}/auth/sorvanta/handoff/?code=${code}`,
    })
    return { verified: false }
  })

  api.unguarded.post('password/forgot', (call) => {
    const { email } = call.read(z.object({ email: emailAddress }))
    // In lower case, so that different spellings of an address share one count.
    world.limits.count(`forgot:${email.toLowerCase()}`, 3, HOUR_MS)
    const account = findAccount(world, email)
    // An unknown address gets the same empty answer as a known one, so the reply doesn't tell
    // whether there is an account.
    if (!account) return
    const token = giveCode(world, 'password-reset', account.id, HOUR_MS)
    const query = new URLSearchParams({ token, email })
    sendMail(world, {
      to: email,
      subject: 'Choose a new password',
      text: `Choose a new password here: ${world.webOrigin}/reset-password?${query.toString()}`,
    })
  })

  api.unguarded.post('password/reset', (call) => {
    const { email, password, token } = call.read(PASSWORD_RESET)
    // The code was given for the account's id, which is in lower case, so the typed address is
    // lowered before they are compared.
    if (redeemCode(world, 'password-reset', token) !== email.toLowerCase())
      refuse('invalid_password_reset_token')
    // Where a user has this address, that record gets the new password; the `accounts` collection
    // is the fallback.
    const owner = findUserByEmail(world, email) ?? world.collection('accounts').get(email.toLowerCase())
    if (owner) owner.password = password
  })

  function requireToken(call: Call): AccountToken {
    // The scheme's name is accepted in upper or lower case, and what remains is the token's id.
    const secret = call.context.req.header('Authorization')?.replace(/^Bearer /i, '')
    return tokens.get(secret) ?? refuse('unauthenticated')
  }
}

/**
 * Shared by registration and reset, so both keep to the same limits.
 */
const password = z.string().min(8, 'Use at least 8 characters.').max(128, 'Use up to 128 characters.')

/**
 * The name is trimmed before its length is tested, so one of blanks alone is refused. `path` puts
 * differing passwords down to the confirmation field.
 */
const REGISTRATION = z
  .object({
    fullName: z.string().trim().min(1, 'Enter your name.').max(255, 'Use up to 255 characters.'),
    email: emailAddress,
    password,
    password_confirmation: z.string(),
    captchaToken: z.string().optional(),
    termsAndConditionsAccepted: z.literal(true, 'Accept the terms.'),
  })
  .refine((input) => input.password === input.password_confirmation, {
    path: ['password_confirmation'],
    message: 'The passwords differ.',
  })

const PASSWORD_RESET = z
  .object({ email: emailAddress, password, password_confirmation: z.string(), token: z.string() })
  .refine((input) => input.password === input.password_confirmation, {
    path: ['password_confirmation'],
    message: 'The passwords differ.',
  })

/** The stand-in of Google's button gives base64 of `{email, name}`. */
function readGoogleToken(token: string): { email: string; name: string } {
  // Buffer.from skips characters that are not base64 instead of throwing, so a bad token shows up
  // in JSON.parse or the schema. Either way the caller gets one refusal.
  try {
    const text = Buffer.from(token, 'base64').toString()
    return z.object({ email: emailAddress, name: z.string() }).parse(JSON.parse(text))
  } catch {
    return refuse('invalid_credentials')
  }
}

/**
 * The lowered address is the key, so callers look for an existing account before they open one.
 */
function openAccount(world: World, email: string, name: string, password: string | null): Account {
  return world.collection('accounts').put({ id: email.toLowerCase(), name, password, refusal: null })
}

/**
 * Password, Google and registration all pass through here, so a deleted account is refused in one
 * place. The returned flag tells the client whether the challenge comes next.
 */
function signedIn(world: World, account: Account, awaitsCode: boolean) {
  if (account.refusal === 'account_deleted') refuse('account_deleted')
  const token = { id: newSecret(), email: account.id, awaits_one_time_code: awaitsCode }
  world.collection('account_tokens').put(token)
  return { accessToken: token.id, isTwoFactorAuthenticationEnabled: awaitsCode }
}
