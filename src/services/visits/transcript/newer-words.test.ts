import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { storedNote, storedVisit } from '../visit-fixtures'
import { visitDetailSchema } from '../visit-detail'
import { hasNewerWords } from './newer-words'

/** The note was written at 10:01, a minute after the end. */
const hasNewer = (changes: object, linesBefore?: number) =>
  hasNewerWords(
    visitDetailSchema.parse(toCamelCaseKeys(storedVisit({ notes: [storedNote()], ...changes }))),
    linesBefore,
  )

const at = (time: string) => `2031-05-04T${time}:00.000Z`
const line = (time: string) => ({
  speaker: 'speaker-1',
  text: 'Take care.',
  timestamp: Date.parse(at(time)) / 1_000,
})

test.each([
  ['nothing came since', { transcription: [line('09:59')] }, false],
  ['only the clock of the device is ahead', { transcription: [line('10:03')] }, false],
  ['it went on, and nobody spoke', { end_date: at('11:00'), transcription: [line('09:59')] }, false],
  ['it went on', { end_date: at('11:00'), transcription: [line('10:50')] }, true],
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

test('words that were written down late are newer than the note, until another one is written', () => {
  const written = { end_date: at('11:00'), transcription: [line('09:58'), line('09:59')] }
  expect(hasNewer(written, 1)).toBe(true)
  expect(hasNewer(written, 2)).toBe(false)
  expect(hasNewer({ ...written, notes: [storedNote({ created_at: at('11:01') })] }, 1)).toBe(false)
})
