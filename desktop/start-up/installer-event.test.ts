import { expect, test, vi } from 'vitest'
import { handleInstallerEvent } from './installer-event'

const execPath = '/Vendral/app-2.3.1/Halvend.exe'

test.each([
  ['win32', '--squirrel-updated', true, [['/Vendral/Update.exe', ['--createShortcut', 'Halvend.exe']]]],
  ['win32', '--squirrel-uninstall', true, [['/Vendral/Update.exe', ['--removeShortcut', 'Halvend.exe']]]],
  ['win32', '--squirrel-obsolete', true, []],
  // Tells the application that it was just installed: a launch for people.
  ['win32', '--squirrel-firstrun', false, []],
  ['win32', 'halvend://auth?code=abc', false, []],
  ['darwin', '--squirrel-updated', false, []],
] as const)('%s launched with %s', (platform, argument, isHandled, changes) => {
  const run = vi.fn()
  expect(handleInstallerEvent({ platform, argv: [execPath, argument], execPath }, run)).toBe(isHandled)
  expect(run.mock.calls).toEqual(changes)
})
