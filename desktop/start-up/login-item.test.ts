import type { LaunchItems, LoginItemSettings } from 'electron'
import { expect, test, vi } from 'vitest'
import { setLoginItem } from './login-item'

const path = 'C:\\Vendral\\Halvend.exe'
const item: LaunchItems = { name: 'Halvend', path, args: [], scope: 'user', enabled: true }

test.each([
  ['is not there yet', [], true],
  ['is switched on', [item], true],
  ['was switched off in the task manager', [{ ...item, enabled: false }], false],
])('the login item that %s', (_, launchItems, enabled) => {
  const known: Partial<Record<string, LaunchItems[]>> = { [path]: launchItems }
  const setLoginItemSettings = vi.fn()
  const getLoginItemSettings = (options?: { path?: string }): LoginItemSettings => ({
    openAtLogin: launchItems.length > 0,
    wasOpenedAtLogin: false,
    status: 'enabled',
    executableWillLaunchAtLogin: enabled,
    launchItems: known[options?.path ?? ''] ?? [],
  })
  const running = { platform: 'win32', execPath: 'C:\\Vendral\\app-2.3.1\\Halvend.exe' } as const
  setLoginItem({ getLoginItemSettings, setLoginItemSettings }, true, running)
  expect(setLoginItemSettings).toHaveBeenCalledWith({ openAtLogin: true, path, enabled })
})
