import { expect, test } from 'vitest'
import { findActiveNavPath, primaryNavItems } from './nav-items'

test.each([
  ['/', '/'],
  ['/visits/12/session', '/visits'],
  ['/visitsx', undefined],
  ['/settings/connections', '/settings/connections'],
  ['/settings/general', undefined],
])('on %s the item of %s is marked', (path, to) => {
  expect(findActiveNavPath(path, primaryNavItems())).toBe(to)
})

test('of two items that fit, the more precise one is marked', () => {
  expect(findActiveNavPath('/settings/teams/3', [{ to: '/settings' }, { to: '/settings/teams' }])).toBe(
    '/settings/teams',
  )
})
