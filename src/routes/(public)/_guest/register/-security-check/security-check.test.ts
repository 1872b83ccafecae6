import { expect, test } from 'vitest'
import {
  isStale,
  nextSecurityCheck,
  startSecurityCheck,
  type SecurityCheckEvent,
  type SiteKeys,
} from './security-check'

const after = (siteKeys: SiteKeys, ...events: SecurityCheckEvent[]) =>
  events.reduce(nextSecurityCheck(siteKeys), startSecurityCheck(siteKeys))

const both = { invisible: 'a', visible: 'b' }
const failed = (by: 'invisible' | 'visible', isLoadFailure = false) =>
  ({ type: 'widgetFailed', by, isLoadFailure }) as const
const tooLong = (widgetKey: number) => ({ type: 'waitedTooLong', widgetKey }) as const

test('the visible widget takes over once the invisible one has failed, and has the whole time for itself', () => {
  const check = after(both, failed('invisible'), tooLong(0))
  expect(check).toEqual({ status: 'verifying', hasExpired: false, isVisibleCheckShown: true, widgetKey: 1 })
  expect(after(both, failed('invisible'), { type: 'renewed' })).toMatchObject({ isVisibleCheckShown: true })
})

test.each([
  ['no site key', {}, [], 'unavailable'],
  ['no visible key to fall back on', { invisible: 'a' }, [failed('invisible')], 'failed'],
  ['a script that cannot be loaded', both, [failed('invisible', true)], 'unavailable'],
  ['a failed visible widget', { visible: 'b' }, [{ type: 'actionNeeded' }, failed('visible')], 'failed'],
  ['a long wait', both, [tooLong(0)], 'failed'],
] as const)('%s ends the check as %s', (_, siteKeys, events, status) => {
  expect(after(siteKeys, ...events).status).toBe(status)
})

test('a token counts even when it comes late, and once expired it asks for a new widget', () => {
  const late = after(both, tooLong(0), { type: 'tokenGiven', token: 'T', by: 'invisible' })
  expect(late).toMatchObject({
    status: 'verified',
    verification: { captchaToken: 'T', captchaType: 'invisible' },
  })
  const expired = nextSecurityCheck(both)(late, { type: 'tokenExpired' })
  expect(expired).toMatchObject({ status: 'verifying', verification: undefined })
  expect(isStale(expired)).toBe(true)
  expect(isStale(nextSecurityCheck(both)(expired, { type: 'renewed' }))).toBe(false)
})
