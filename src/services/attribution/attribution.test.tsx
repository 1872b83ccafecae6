import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { captureLanding, getSignupAttribution, getStoredReferralCode } from './index'
import { readLastTouchAttribution } from './touches'

const pageAddress = window.location.href
const thirtyDays = 30 * 86_400_000

function land(search: string) {
  history.replaceState(null, '', `/register${search}`)
  captureLanding()
}

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: 1_700_000_000_000, toFake: ['Date'] })
})
afterEach(() => {
  vi.useRealTimers()
  history.replaceState(null, '', pageAddress)
  document.cookie = '_gcl_aw=; max-age=0'
  document.cookie = '_fbc=; max-age=0'
})

const nothing = {
  utmSource: null,
  utmMedium: null,
  utmCampaign: null,
  gclid: null,
  fbclid: null,
  utmContent: null,
}

test('the first campaign counts for thirty days, the latest content always', () => {
  land('?utm_source=mail&utm_medium=&utm_content=blue')
  land('?utm_source=ads&utm_campaign=may&utm_content=red')
  land('')
  expect(getSignupAttribution()).toEqual({ ...nothing, utmSource: 'mail', utmContent: 'red' })

  vi.setSystemTime(Date.now() + thirtyDays + 1)
  expect(getSignupAttribution()).toEqual(nothing)
  land('?utm_source=ads')
  land('')
  expect(getSignupAttribution()).toEqual({ ...nothing, utmSource: 'ads' })
})

test('a campaign in the address wins, an empty one does not', () => {
  land('?utm_source=mail&utm_campaign=may')
  history.replaceState(null, '', '/register?utm_source=ads&utm_campaign=')
  expect(getSignupAttribution()).toMatchObject({ utmSource: 'ads', utmCampaign: 'may' })
})

test.each([
  ['GCL.17.abc.d', 'fb.1.17.x.y', 'abc.d', 'x.y'],
  ['GCL.17', 'fb.1.17', null, null],
  ['GCL.17.%E0%A4%A', 'fb.1.17.%20', null, ' '],
])('the cookies %s and %s hold the clicks %s and %s', (google, meta, gclid, fbclid) => {
  document.cookie = `_gcl_aw=${google}`
  document.cookie = `_fbc=${meta}`
  expect(getSignupAttribution()).toEqual({ ...nothing, gclid, fbclid })
})

test('damaged memories count as none', () => {
  localStorage.setItem('utm:first-touch', '{"utm_source":"mail"}')
  localStorage.setItem('utm:last-touch-content', 'not json')
  localStorage.setItem('utm:last-touch', '{"utmMedium":"mail"}')
  expect([getSignupAttribution(), readLastTouchAttribution()]).toEqual([nothing, null])
  expect(localStorage.getItem('utm:first-touch')).toBeNull()
})

test('a second referral replaces the first, an empty one does not', () => {
  land('?ref=first')
  land('?ref=second')
  land('?ref=')
  expect(getStoredReferralCode()).toBe('second')
})
