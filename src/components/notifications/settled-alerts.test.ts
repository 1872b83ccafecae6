import { expect, test } from 'vitest'
import { SESSION_ALERT_TYPE } from '@/services/notifications'
import { isAlertSettled } from './settled-alerts'

const recording = { visitStatus: 'in_progress', saveFailureLocked: false } as const
const paused = { visitStatus: 'paused', saveFailureLocked: false } as const
const locked = { visitStatus: 'paused', saveFailureLocked: true } as const
const ended = { visitStatus: 'completed', saveFailureLocked: false } as const

const { sessionEndingSoon, sessionSaveError, sessionTranscriptionError } = SESSION_ALERT_TYPE
const notHeard = ['sessionNoAudio', 'sessionNoWords', 'sessionPatientNotHeard']

test.each([
  ['a pause', recording, paused, notHeard],
  ['a save that works again', locked, paused, [sessionSaveError]],
  ['a resume', paused, recording, [sessionSaveError, sessionTranscriptionError]],
  [
    'the end of the session',
    recording,
    ended,
    [sessionEndingSoon, sessionSaveError, ...notHeard, sessionTranscriptionError],
  ],
  ['a word', recording, { ...recording }, []],
])('%s settles its alerts and no others', (_, before, now, settled) => {
  expect(Object.values(SESSION_ALERT_TYPE).filter((type) => isAlertSettled(type, now, before))).toEqual(
    settled,
  )
})
