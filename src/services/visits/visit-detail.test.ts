import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { visitSchema } from './visit'
import { visitDetailSchema } from './visit-detail'
import { listedVisit, storedNote, storedVisit } from './visit-fixtures'

const read = (changes: object) => visitDetailSchema.parse(toCamelCaseKeys(storedVisit(changes)))

test('a visit stored in the old shape opens whole', () => {
  const visit = read({
    transcription: undefined,
    speakers: undefined,
    notes: undefined,
    transcript_entries: [
      { speaker: 'DOCTOR', text: 'Good morning.' },
      { speaker: 'PATIENT', text: 'Hello.', timestamp: 4.2, order: 2 },
    ],
    note: storedNote({ note_template_id: 7 }),
  })

  expect(visit.transcription).toEqual([
    { speaker: 'speaker-1', text: 'Good morning.', timestamp: 0 },
    { speaker: 'speaker-2', text: 'Hello.', timestamp: 4.2, order: 2 },
  ])
  expect(visit.notes).toMatchObject([
    { id: 3, templateName: 'Template #7', outputLanguage: 'en', isRated: false },
  ])
  expect(visit).not.toHaveProperty('transcriptEntries')
  expect(visit).not.toHaveProperty('note')
})

test.each([
  [{ template_name: 'Own' }, 'Own'],
  [{ note_template_id: 7 }, 'SOAP'],
  [{}, 'SOAP'],
])('a note %o of a visit with the template SOAP is named %s', (note, name) => {
  const visit = read({ note_template: { id: 2, name: 'SOAP' }, notes: [storedNote(note)] })
  expect(visit.notes[0]?.templateName).toBe(name)
})

test('a note without any template has no template name', () => {
  expect(read({ notes: [storedNote()] }).notes[0]?.templateName).toBeUndefined()
})

test.each([
  ['speaker-12', 'speaker-12'],
  ['unknown', 'unknown'],
  ['Speaker 3', 'unknown'],
  ['speaker-0', 'unknown'],
  [undefined, 'unknown'],
])('a stored line of speaker %s is kept as %s', (speaker, label) => {
  expect(read({ transcription: [{ speaker, text: 'Yes.' }] }).transcription[0]?.speaker).toBe(label)
})

test('what newer backends add or garble costs only itself', () => {
  const garbled = {
    participant_mode: 'team',
    transcription_pipeline: 'quantum',
    transcription_status: 'thinking',
    speakers: [{ role: 'lead' }],
    enhanced_transcription: { transcript: 3 },
    audio_parts: 'none',
    is_added_recording: 'yes',
    visit_type: 'by_phone',
    recorded_by: { id: 3, name: null },
    recording_interruptions: [{ started_at: '2031-05-04T09:40:00Z', resumed_at: null, reason: 'asleep' }],
    transcription: [{ id: null, speaker: 'speaker-1', text: 'Hello.', timestamp: null, order: null }],
    notes: [storedNote({ sections: null, body: '<p>Well.</p>' })],
  }
  expect(read(garbled)).toMatchObject({
    participantMode: 'individual',
    transcriptionPipeline: 'realtime',
    transcriptionStatus: 'none',
    speakers: null,
    enhancedTranscription: null,
    audioParts: undefined,
    isAddedRecording: false,
    visitType: null,
    recordedBy: null,
    recordingInterruptions: [{ reason: 'socket_closed' }],
    transcription: [{ text: 'Hello.', timestamp: 0 }],
    notes: [{ sections: [], body: '<p>Well.</p>' }],
  })
  const listed = visitSchema.parse(toCamelCaseKeys(listedVisit(garbled)))
  expect([listed.participantMode, listed.transcriptionPipeline]).toEqual(['individual', undefined])
})

test('a visit without what identifies it, or with notes that no form would take, is refused', () => {
  expect(() => read({ status: 'asleep' })).toThrow('status')
  expect(() => read({ duration: null })).toThrow('duration')
  expect(() => read({ start_date: '0000-00-00' })).toThrow('startDate')
  expect(() => read({ personal_notes: 'a'.repeat(10_001) })).toThrow('personalNotes')
})

test("a visit's patient needs no more than a name, or not even that", () => {
  const { patient } = read({ patient: { id: 7, first_name: ' Rosa ', last_name: 'Lind', can_open: false } })
  expect(patient).toMatchObject({ firstName: 'Rosa', lastName: 'Lind', canOpen: false, allergies: [] })
  expect(read({ patient: { id: 7, first_name: 'Rosa', last_name: null } }).patient?.lastName).toBe('')
})
