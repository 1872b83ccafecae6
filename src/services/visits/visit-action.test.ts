import { expect, test } from 'vitest'
import { TRANSCRIPTION_PIPELINE } from './visit'
import { VISIT_STATUS } from './visit-status'
import { visitActionOf } from './visit-action'

const now = new Date('2026-03-11T09:00:00Z')

test.each([
  ['completed, also a teammate’s', VISIT_STATUS.Completed, '08:00:00', false, 'openNote'],
  ['paused', VISIT_STATUS.Paused, '08:00:00', true, 'resumeSession'],
  ['in progress', VISIT_STATUS.InProgress, '08:00:00', true, 'goToSession'],
  ['a teammate’s, in progress', VISIT_STATUS.InProgress, '08:00:00', false, 'openSession'],
  ['due an hour ago', VISIT_STATUS.Pending, '08:00:00', true, 'start'],
  ['1:59 ahead', VISIT_STATUS.Pending, '09:01:59', true, 'start'],
  ['2:00 ahead', VISIT_STATUS.Pending, '09:02:00', true, 'openSession'],
  ['a teammate’s, due', VISIT_STATUS.Pending, '09:00:00', false, 'openSession'],
] as const)('%s', (_, status, time, isRecorder, action) => {
  const visit = { status, startDate: `2026-03-11T${time}Z` }
  expect(visitActionOf(visit, isRecorder, now)).toBe(action)
})

test('a recording whose upload is under way or has stopped is opened, never started', () => {
  const upload = {
    status: VISIT_STATUS.Pending,
    startDate: '2026-03-11T08:00:00Z',
    transcriptionPipeline: TRANSCRIPTION_PIPELINE.Uploaded,
  }
  expect(visitActionOf(upload, true, now)).toBe('openSession')
})
