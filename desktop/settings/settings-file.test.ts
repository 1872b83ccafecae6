import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createSettingsFile } from './settings-file'

let folder = ''
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'settings-'))))
afterEach(() => rmSync(folder, { recursive: true }))

const path = () => join(folder, 'settings.json')
const open = (stored?: unknown, platform = 'darwin') => {
  if (stored !== undefined)
    writeFileSync(path(), typeof stored === 'string' ? stored : JSON.stringify(stored))
  return createSettingsFile(path, platform)
}

const ON = { enabled: true, sound: true }
const DEFAULTS = {
  launchOnStartup: true,
  notifications: { preSession: ON, meetingDetected: ON, sessionEndingSoon: ON, sessionAutoClosed: ON },
  preSessionLeadMinutes: 1,
  theme: 'light',
  dictate: { enabled: true, hotkey: 'altRight', language: null },
  pendingUpdateVersion: null,
}

test('without a file, and with one that cannot be read, the defaults hold', () => {
  expect(open().getSettings()).toEqual(DEFAULTS)
  expect(readdirSync(folder)).toEqual([])
  for (const damaged of ['{"theme": "da', 'null', '[1]'])
    expect(open(damaged).getSettings()).toEqual(DEFAULTS)
})

test('each missing or refused choice reads as its default, and the others stay', () => {
  const stored = {
    notifications: { preSession: { sound: false }, retired: ON },
    preSessionLeadMinutes: 3,
    theme: 'dark',
    dictate: { hotkey: 'ctrlRight', language: 'es' },
  }
  expect(open(stored).getSettings()).toEqual({
    ...DEFAULTS,
    notifications: { ...DEFAULTS.notifications, preSession: { enabled: true, sound: false } },
    theme: 'dark',
    dictate: { enabled: true, hotkey: 'altRight', language: 'es' },
  })
  expect(open(stored, 'win32').getSettings().dictate.hotkey).toBe('ctrlRight')
})

test('a change is written into the whole record and keeps what another version has stored', () => {
  const settings = open({ fromLaterVersion: [1], theme: 'dark' })
  settings.setNotificationPref('meetingDetected', 'sound', false)
  settings.setLaunchOnStartup(false)
  expect(readFileSync(path(), 'utf8')).toBe(
    JSON.stringify(
      {
        ...DEFAULTS,
        launchOnStartup: false,
        notifications: { ...DEFAULTS.notifications, meetingDetected: { enabled: true, sound: false } },
        theme: 'dark',
        fromLaterVersion: [1],
      },
      null,
      2,
    ),
  )
  expect(readdirSync(folder)).toEqual(['settings.json'])
})

test('a hotkey that does not exist falls back, beside the rest of the change', () => {
  const settings = open({ dictate: { hotkey: 'shiftRight' } })
  const patch: object = { hotkey: 'f5', language: 'en' }
  expect(settings.updateDictateSettings(patch)).toEqual({ enabled: true, hotkey: 'altRight', language: 'en' })
  expect(settings.getSettings().dictate.language).toBe('en')
})

test('a notification that does not exist is refused, and a write that fails disturbs nobody', () => {
  const unknown: string = 'lunch'
  expect(() => Reflect.apply(open().setNotificationPref, undefined, [unknown, 'sound', false])).toThrow(
    'lunch',
  )
  expect(readdirSync(folder)).toEqual([])

  const unwritable = createSettingsFile(() => join(folder, 'missing', 'settings.json'), 'darwin')
  unwritable.setThemePreference('dark')
  expect(unwritable.getSettings()).toEqual(DEFAULTS)
})
