/*
 * Checks that a recorded path covers itself and its sub-paths, not names that merely begin alike.
 */
import { expect, test } from 'vitest'
import { isRecordedPath } from './recording'

test.each([
  ['/settings', true],
  ['/settings/profile', true],
  ['/settingsx', false],
  ['/login', true],
  ['/', false],
  ['/visits/7', false],
])('a replay of %s: %s', (path, recorded) => {
  expect(isRecordedPath(path)).toBe(recorded)
})
