import { expect, test } from 'vitest'
import { createMicPermissionMemory } from './permission-memory'
import { guidanceFor, micPermissionCause } from './refusal-guidance'

const refusal = (message: string) => new DOMException(message, 'NotAllowedError')

test.each([
  [refusal('Permission denied by system'), 'system'],
  [refusal('Permission dismissed'), 'dismissed'],
  [refusal('Permission denied'), 'site'],
  [new DOMException('Requested device not found', 'NotFoundError'), null],
  [new Error('Permission dismissed'), null],
])('%s', (error, cause) => {
  expect(micPermissionCause(error)).toBe(cause)
})

const chromeOnMac = {
  cause: 'site',
  browser: 'chrome',
  operatingSystem: 'macos',
  isAppleMobile: false,
  hasMicrophoneElement: false,
} as const

test.each([
  [{}, { action: 'steps', steps: 'addressBar', checksComputer: true }],
  [{ hasMicrophoneElement: true }, { action: 'element', steps: null, checksComputer: true }],
  [
    { cause: 'system', hasMicrophoneElement: true },
    { action: 'steps', steps: 'macos', checksComputer: false },
  ],
  [
    { cause: 'system', operatingSystem: 'linux' },
    { action: 'steps', steps: 'addressBar' },
  ],
  [{ browser: 'safari' }, { action: 'reload', steps: 'safari', offersManualContinue: true }],
  [
    { browser: 'safari', isAppleMobile: true },
    { action: 'reload', steps: null, offersManualContinue: false },
  ],
  [{ browser: 'firefox' }, { action: 'reload', steps: 'firefox', offersManualContinue: false }],
  [{ browser: 'other' }, { action: 'reload', steps: null, checksComputer: true }],
] as const)('after a refusal with %o help is %o', (setting, guidance) => {
  expect(guidanceFor({ ...chromeOnMac, ...setting })).toMatchObject(guidance)
})

test('each result is sent once and the first grant wakes who waits, until the user signs out', () => {
  const heard: string[] = []
  const memory = createMicPermissionMemory((result, source) => heard.push(`${result} ${source}`))
  memory.onMicPermissionGranted(() => heard.push('woken'))
  memory.onMicPermissionGranted(() => heard.push('no longer here'))()

  memory.noteMicPermissionError(refusal('Permission dismissed'), 'recording')
  memory.noteMicPermissionError(refusal('Permission dismissed'), 'recording')
  memory.reportMicPermissionState('not-determined', 'desktop_gate')
  memory.reportMicPermissionState('granted', 'desktop_gate')
  memory.reportMicPermissionResult('granted', 'recording')
  expect(heard).toEqual(['denied recording', 'woken', 'granted desktop_gate'])

  memory.resetMicPermissionMemory()
  expect(memory.hasMicPermissionBeenGranted()).toBe(false)
  expect(memory.lastMicPermissionCause()).toBe('dismissed')
  memory.reportMicPermissionState('restricted', 'permission_check')
  expect(heard.at(-1)).toBe('denied permission_check')
})
