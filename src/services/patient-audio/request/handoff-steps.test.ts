import { expect, test } from 'vitest'
import { buildInstallSteps } from './handoff-steps'

test.each([
  [true, true, true, 'done done done current'],
  [true, null, false, 'done done current upcoming'],
  [true, false, true, 'done current done upcoming'],
  [false, null, false, 'current done upcoming upcoming'],
])('installed %s, pinned %s, in a call %s: %s', (isInstalled, pinned, isCallDetected, statuses) => {
  const { steps } = buildInstallSteps({ isInstalled, pinned, isCallDetected })
  expect(steps.map(({ status }) => status).join(' ')).toBe(statuses)
})
