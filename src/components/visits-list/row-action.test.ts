import { expect, test } from 'vitest'
import { VISIT_STATUS } from '@/services/visits/records'
import { rowActionOf } from './row-action'

const now = new Date('2026-03-11T09:00:00Z')

test.each([
  ['completed, also a teammate’s', VISIT_STATUS.Completed, '2026-03-11T08:00:00Z', false, 'openNote'],
  ['paused', VISIT_STATUS.Paused, '2026-03-11T08:00:00Z', true, 'resumeSession'],
  ['in progress', VISIT_STATUS.InProgress, '2026-03-11T08:00:00Z', true, 'goToSession'],
  ['a teammate’s, in progress', VISIT_STATUS.InProgress, '2026-03-11T08:00:00Z', false, 'openSession'],
  ['due an hour ago', VISIT_STATUS.Pending, '2026-03-11T08:00:00Z', true, 'start'],
  ['1:59 ahead', VISIT_STATUS.Pending, '2026-03-11T09:01:59Z', true, 'start'],
  ['2:00 ahead', VISIT_STATUS.Pending, '2026-03-11T09:02:00Z', true, 'openSession'],
  ['a teammate’s, due', VISIT_STATUS.Pending, '2026-03-11T09:00:00Z', false, 'openSession'],
] as const)('%s', (_, status, startDate, isRecorder, action) => {
  expect(rowActionOf({ status, startDate }, isRecorder, now)).toBe(action)
})
