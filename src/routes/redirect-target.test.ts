import { expect, test } from 'vitest'
import { parseRedirectTarget } from './redirect-target'
import { parseSearch, stringifySearch } from './search-params'

test.each([
  [undefined, undefined],
  ['', undefined],
  ['visits', undefined],
  ['//evil.example', undefined],
  ['/\\evil.example', undefined],
  ['https://evil.example', undefined],
  ['/', { to: '/', search: {} }],
  ['/visits?date=today&utm_source=x&gclid=1#top', { to: '/visits', search: { date: 'today' }, hash: 'top' }],
  ['/patients?page=2', { to: '/patients', search: { page: 2 } }],
  ['/visits#notes?x=1', { to: '/visits', search: {}, hash: 'notes?x=1' }],
  // Every digit of a one-time value counts.
  ['/team-invitations/accept?token=0042', { to: '/team-invitations/accept', search: { token: '0042' } }],
])('after signing in, %j leads to %j', (address, target) => {
  expect(parseRedirectTarget(address)).toEqual(target)
})

test.each([
  '?code=90071992547409931234',
  '?page=2&searchText=007',
  '?status=%5B%22paused%22%5D&redirect=%2Fpatients%3Fpage%3D2%23top',
])('an address keeps its query %s', (query) => {
  expect(stringifySearch(parseSearch(query))).toBe(query)
})
