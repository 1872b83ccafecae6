import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test } from 'vitest'
import { createPermissions } from './permissions'
import { isSettingsPane } from './settings-panes'

const folders: string[] = []
afterEach(() => folders.splice(0).forEach((folder) => rmSync(folder, { recursive: true })))

function install(platform: string, { isGranted = false, isToolBroken = false, hasProperties = true } = {}) {
  const contents = mkdtempSync(join(tmpdir(), 'halvend-'))
  folders.push(contents)
  mkdirSync(join(contents, 'Resources'))
  const properties = '<key>CFBundleIdentifier</key>\n\t<string>app.halvend</string>'
  if (hasProperties) writeFileSync(join(contents, 'Info.plist'), properties)
  const done: string[] = []
  const permissions = createPermissions({
    platform,
    appPath: join(contents, 'Resources', 'app.asar'),
    system: {
      isTrustedAccessibilityClient(asks) {
        if (asks) done.push('ask')
        return isGranted
      },
      getMediaAccessStatus: () => 'granted',
      askForMediaAccess: () => Promise.resolve(true),
    },
    openExternal: (address) => Promise.resolve(void done.push(address)),
    async runTool(tool, options) {
      if (isToolBroken) throw new Error('timed out')
      done.push([tool, ...options].join(' '))
    },
  })
  return { permissions, done }
}

const PANE = 'x-apple.systempreferences:com.apple.preference.security?Privacy_Accessibility'

test.each([
  ['the old entry first', 'darwin', {}, ['/usr/bin/tccutil reset Accessibility app.halvend', 'ask']],
  ['by hand when that fails', 'darwin', { isToolBroken: true }, [PANE, 'ask']],
  ['by hand without a name', 'darwin', { hasProperties: false }, [PANE, 'ask']],
  ['nothing that works', 'darwin', { isGranted: true }, []],
  ['nothing on Windows', 'win32', {}, []],
])('a permission to use the keyboard resets %s', async (_, platform, state, expected) => {
  const { permissions, done } = install(platform, state)
  await permissions.requestAccessibility()
  expect(done).toEqual(expected)
})

test('settings open on a pane that we know, on the system that runs', () => {
  expect(['sound', 'camera', 'toString', null].filter(isSettingsPane)).toEqual(['sound'])
  const { permissions, done } = install('win32')
  permissions.openSystemSettings('sound')
  expect(done).toEqual(['ms-settings:sound'])
  expect(permissions.checkPermissions()).toEqual({ microphone: 'granted', accessibility: true })
})
