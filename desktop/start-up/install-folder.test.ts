import { expect, test } from 'vitest'
import { findStarter } from './install-folder'

test.each([
  // The program above all versions starts the newest.
  [
    'win32',
    'C:\\Users\\Jane Doe\\AppData\\Local\\Vendral\\app-2.3.1\\Halvend.exe',
    'C:\\Users\\Jane Doe\\AppData\\Local\\Vendral\\Halvend.exe',
  ],
  ['win32', 'D:\\Tools\\Halvend\\Halvend.exe', 'D:\\Tools\\Halvend\\Halvend.exe'],
  [
    'darwin',
    '/Applications/Halvend.app/Contents/MacOS/Halvend',
    '/Applications/Halvend.app/Contents/MacOS/Halvend',
  ],
] as const)('on %s, %s is started later by %s', (platform, execPath, starter) => {
  expect(findStarter({ platform, execPath })).toBe(starter)
})
