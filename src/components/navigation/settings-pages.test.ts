import { expect, test } from 'vitest'
import { isSettingsOnlyPath, settingsPathInsteadOf } from './settings-pages'

test.each([
  ['/settings', undefined, true],
  ['/settings/', undefined, true],
  ['/settings/teams', undefined, true],
  ['/settings/general', undefined, false],
  ['/settings/notifications/sounds', undefined, false],
  ['/settings/dictate', '/settings/profile', false],
  ['/settings/mcp', '/settings/profile', true],
  ['/settings/not-in-the-table', '/settings/profile', false],
])('in a browser %s leads to %s; open to an IT admin: %s', (path, instead, isForAdministrators) => {
  expect(settingsPathInsteadOf(path, { mcpEnabled: false })).toBe(instead)
  expect(isSettingsOnlyPath(path)).toBe(isForAdministrators)
})

test('who may use assistants from elsewhere has their page', () => {
  expect(settingsPathInsteadOf('/settings/mcp', { mcpEnabled: true })).toBeUndefined()
})

test.each(['/settingsx', '/visits'])('%s is no page of the settings', (path) => {
  expect(isSettingsOnlyPath(path)).toBe(false)
})
