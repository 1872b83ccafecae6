import { expect, test } from 'vitest'
import type { ExtensionProbe } from '../link/requests'
import { hasExtensionCapability, toExtensionStatus } from './extension-status'

const answerOf = (version: string, pinned: boolean | null): ExtensionProbe => ({
  installed: true,
  version,
  pinned,
  capabilities: ['alerts'],
  shortcut: null,
})

test.each([
  { probe: undefined, status: 'checking', takesAlerts: false },
  { probe: { installed: false } as const, status: 'notInstalled', takesAlerts: false },
  { probe: answerOf('0.9.0', false), status: 'updateNeeded', takesAlerts: false },
  { probe: answerOf('1.0.0', false), status: 'notPinned', takesAlerts: true },
  { probe: answerOf('1.0.0', null), status: 'ready', takesAlerts: true },
])('an extension that is $status takes alerts: $takesAlerts', ({ probe, status, takesAlerts }) => {
  expect(toExtensionStatus(true, probe)).toBe(status)
  expect(hasExtensionCapability(probe, 'alerts')).toBe(takesAlerts)
})
