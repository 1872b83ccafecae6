import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { visitDetailSchema } from '@/services/visits/records'
import { storedNote, storedVisit } from '@/services/visits/visit-fixtures'
import { isReadyForFirstNote, visitNoteStatus, type NotePhase } from './note-status'

const LINE = { speaker: 'speaker-1', text: 'I slept well.', timestamp: 4, order: 1 }
const visitWith = (changes: object) =>
  visitDetailSchema.parse(toCamelCaseKeys(storedVisit({ transcription: [LINE], ...changes })))

const onServer = { transcription_pipeline: 'prerecorded' }

test.each([
  ['has a transcript and no note', {}, true],
  ['is still being recorded', { status: 'in_progress' }, false],
  ['is paused', { status: 'paused' }, false],
  ['has a note', { notes: [storedNote()] }, false],
  ['had notes', { notes_deleted_at: '2031-05-04T10:00:00.000Z' }, false],
  ['has no transcript', { transcription: [] }, false],
  ['is being transcribed', { ...onServer, transcription_status: 'processing' }, false],
  ['was transcribed by the backend', { ...onServer, transcription_status: 'ready' }, true],
])('of a visit that %s a note is written by itself: %s', (_, visit, isReady) => {
  expect(isReadyForFirstNote(visitWith(visit))).toBe(isReady)
})

const deleted = { notes_deleted_at: '2031-05-04T10:00:00.000Z' }
const failed: NotePhase = { name: 'failed', kind: 'timeout' }
const idle: NotePhase = { name: 'idle' }

test.each<[NotePhase, object, string]>([
  [{ name: 'streaming' }, { notes: [storedNote()] }, 'streaming'],
  [failed, { notes: [storedNote()] }, 'done'],
  [failed, {}, 'failed'],
  [failed, { ...onServer, transcription_status: 'processing' }, 'transcribing'],
  [idle, { ...onServer, transcription_status: 'failed' }, 'transcriptionFailed'],
  [idle, { transcription: [] }, 'empty'],
  [idle, deleted, 'noNotes'],
  [idle, {}, 'waiting'],
])('%o and a visit with %o show as %s', (phase, visit, status) => {
  expect(visitNoteStatus(phase, visitWith(visit), true)).toBe(status)
})

test('a colleague is told that there is no note, since their page writes none', () => {
  expect(visitNoteStatus(idle, visitWith({}), false)).toBe('noNotes')
  expect(visitNoteStatus(idle, visitWith({ status: 'in_progress' }), false)).toBe('waiting')
})
