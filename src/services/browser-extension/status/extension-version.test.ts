import { expect, test } from 'vitest'
import { isExtensionVersionBelow } from './extension-version'

test.each([
  { version: '0.9.9', minimum: '1.0.0', isBelow: true },
  { version: '1.0', minimum: '1.0.0', isBelow: false },
  { version: '1.x', minimum: '1.0.0', isBelow: false },
  { version: '1.10.0', minimum: '1.9.3', isBelow: false },
  { version: '1.9.9', minimum: '2', isBelow: true },
  { version: '1.5-beta', minimum: '1.5.0', isBelow: false },
])('version $version against $minimum', ({ version, minimum, isBelow }) => {
  expect(isExtensionVersionBelow(version, minimum)).toBe(isBelow)
})
