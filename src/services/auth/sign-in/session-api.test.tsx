import { beforeEach, expect, test } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { openSession } from './session-api'

beforeEach(() => localStorage.clear())

const LAST_TOUCH = 'utm:last-touch'

test('a session is opened with a fresh cross-site token and all that is known of the visitor', async () => {
  localStorage.setItem('referral:code', 'friend')
  localStorage.setItem(LAST_TOUCH, '{}')
  const sent = fakeBackend(() => ({ data: { result: 'authenticated' } }))
  expect(await openSession({ code: 'one-time' })).toBeUndefined()
  expect(sent).toEqual([
    { on: 'GET /sanctum/csrf-cookie' },
    {
      on: 'POST auth/sorvanta/session',
      body: {
        code: 'one-time',
        client_type: 'web',
        utm_source: null,
        utm_medium: null,
        utm_campaign: null,
        utm_content: null,
        gclid: null,
        fbclid: null,
        referral_code: 'friend',
        baa_accepted: false,
        baa_company_name: null,
        terms_accepted: false,
      },
    },
  ])
  expect(Object.keys(localStorage)).toEqual([LAST_TOUCH])
})

test('only a session for the desktop application forgets the last campaign, and only a true answer opens one', async () => {
  localStorage.setItem(LAST_TOUCH, '{}')
  fakeBackend(() => ({ data: { result: 'authenticated', code: 'desktop' } }))
  expect(await openSession({ code: 'one-time' })).toBe('desktop')
  expect(localStorage.getItem(LAST_TOUCH)).toBeNull()

  fakeBackend(() => ({ data: { result: 'pending' } }))
  await expect(openSession({ code: 'one-time' })).rejects.toThrow()
})
