import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startDemo } from '../test-people.ts'

type Demo = Awaited<ReturnType<typeof startDemo>>
let demo: Demo

beforeAll(async () => {
  demo = await startDemo()
})
beforeEach(() => {
  demo.world.reset('demo')
  demo.world.clock.freeze(true)
})
afterAll(() => demo.close())

const visit = (path: string, body: unknown, token = '') => demo.send(token, 'POST', path, body)
const login = (name: string, password = 'Local-pass-1') =>
  visit('auth/login', { email: `${name}@demo.example`, password, deferActivation: true })

const REGISTRATION = {
  fullName: 'Ida Berg',
  email: 'ida@mail.example',
  password: 'New-pass-1',
  password_confirmation: 'New-pass-1',
  termsAndConditionsAccepted: true,
}

/** From the account service's token to the signed-in user, as the desktop application goes. */
async function open(accountToken: string) {
  const minted = await visit('oauth/login-code', {}, accountToken)
  if (minted.code) return minted.code
  return openWithCode(minted.data.code)
}

async function openWithCode(code: string) {
  const session = await visit('auth/sorvanta/session', { code, client_type: 'desktop', terms_accepted: true })
  if (session.code) return session.code
  const exchange = () => visit('auth/token/exchange', session.data)
  const { token } = (await exchange()).data
  expect((await exchange()).status).toBe(422) // a code is good once
  return (await demo.send(token, 'GET', 'me')).data
}

test('a password leads to the signed-in user, a wrong one does not, and ten wrong ones end the tries', async () => {
  const { accessToken } = (await login('owner')).data
  expect(await open(accessToken)).toMatchObject({ name: 'Olivia Reyes', desktop_active: true })
  for (let tries = 0; tries < 10; tries += 1) expect((await login('owner', 'wrong')).status).toBe(401)
  expect((await login('owner')).code).toBe('too_many_requests')
})

test('two-factor sign-in opens nothing before the one-time code', async () => {
  const { accessToken } = (await login('twofactor')).data
  const challenge = (one_time_password: string) =>
    visit('auth/two-factor-authentication/challenge', { one_time_password }, accessToken)
  expect(await open(accessToken)).toBe('two_factor_required')
  expect((await challenge('000000')).status).toBe(422)
  expect((await challenge('123456')).status).toBe(204)
  expect(await open(accessToken)).toMatchObject({ name: 'Tomás Vidal' })
})

test('a new account is confirmed by mail, and its first session records the agreements', async () => {
  demo.world.settings.sign_up_needs_confirmation = true
  expect((await visit('auth/register', REGISTRATION)).data).toEqual({ verified: false })
  const code = new URL(demo.lastMail()?.links[0] ?? '').searchParams.get('code') ?? ''
  expect(await openWithCode(code)).toMatchObject({
    name: 'Ida Berg',
    accepted_current_terms: true,
    baa_covered: false,
    onboarding_completed: false,
  })
  expect((await visit('auth/register', REGISTRATION)).code).toBe('validation_failed') // the address is taken
})

test('a mailed link changes the password once', async () => {
  await visit('password/forgot', { email: 'solo@demo.example' })
  const { token, email } = Object.fromEntries(new URL(demo.lastMail()?.links[0] ?? '').searchParams)
  const reset = (password: string) =>
    visit('password/reset', { email, token, password, password_confirmation: password })
  expect((await reset('Other-pass-1')).status).toBe(204)
  expect((await reset('Third-pass-1')).code).toBe('invalid_password_reset_token')
  expect((await login('solo')).status).toBe(401)
  expect((await login('solo', 'Other-pass-1')).status).toBe(200)
})

test('a deleted account cannot sign in again, and its sessions are over', async () => {
  const solo = demo.as('solo')
  expect((await solo('DELETE', 'users/6', { reason: 'other' })).status).toBe(204)
  expect((await solo('GET', 'me')).status).toBe(401)
  expect((await login('solo')).code).toBe('account_deleted')
  expect((await demo.as('owner2')('DELETE', 'users/2', { reason: 'other' })).code).toBe(
    'account_in_clinic_team',
  )
  expect((await demo.as('overdue')('DELETE', 'users/10', { reason: 'other' })).code).toBe('last_team_owner')
})
