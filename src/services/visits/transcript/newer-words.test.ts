import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { storedNote, storedVisit } from '../visit-fixtures'
import { visitDetailSchema } from '../visit-detail'
import { hasNewerWords } from './newer-words'

/** The note was written at 10:01, a minute after the end. */
const hasNewer = (changes: object) =>
  hasNewerWords(visitDetailSchema.parse(toCamelCaseKeys(storedVisit({ notes: [storedNote()], ...changes }))))

const at = (time: string) => `2031-05-04T${time}:00.000Z`
const line = (time: string) => ({
  speaker: 'speaker-1',
  text: 'Take care.',
  timestamp: Date.parse(at(time)) / 1_000,
})
const late = (time: string) => ({ started_at: at(time), resumed_at: at(time), reason: 'connection_lost' })

test.each([
  ['nothing came since', { transcription: [line('09:59')] }, false],
  ['only the clock of the device is ahead', { transcription: [line('10:03')] }, false],
  ['it went on, and nobody spoke', { end_date: at('11:00'), transcription: [line('09:59')] }, false],
  ['it went on', { end_date: at('11:00'), transcription: [line('10:50')] }, true],
  ['late words were written down', { end_date: at('11:00'), recording_interruptions: [late('10:59')] }, true],
  [
    'late words were written down while the note was',
    { end_date: at('10:02'), recording_interruptions: [late('10:00')] },
    true,
  ],
  ['the backend has added to the transcript', { transcript_appended_at: at('11:00') }, true],
  [
    'another note was written since',
    {
      transcript_appended_at: at('11:00'),
      notes: [storedNote(), storedNote({ id: 4, created_at: at('11:01') })],
    },
    false,
  ],
])('whether the notes of a session lack words: %s', (_, changes, expected) => {
  expect(hasNewer(changes)).toBe(expected)
})
