// For tests and benchmarks: visits as the backend sends them.

const LISTED = {
  id: 12,
  user_id: 1,
  recorded_by: { id: 1, name: 'Ada Moreno' },
  name: 'Follow-up',
  patient_id: 7,
  patient: {
    id: 7,
    first_name: 'Rosa',
    last_name: 'Lind',
    date_of_birth: '1961-04-02',
    is_enabled: true,
    can_open: true,
  },
  visit_type: 'in_person',
  participant_mode: 'individual',
  note_template_id: null,
  note_template: null,
  status: 'completed',
  start_date: '2031-05-04T09:30:00.000Z',
  end_date: '2031-05-04T10:00:00.000Z',
  duration: 1_800,
  transcription_pipeline: 'realtime',
  created_at: '2031-05-04T09:00:00.000Z',
  updated_at: '2031-05-04T10:00:00.000Z',
  trashed_at: null,
}

export const listedVisit = (changes: object = {}) => ({ ...LISTED, ...changes })

export const storedVisit = (changes: object = {}) => ({
  ...LISTED,
  recording_interruptions: [],
  transcription: [],
  speakers: null,
  notes: [],
  personal_notes: null,
  prep_notes: null,
  enhanced_transcription: null,
  enhanced_transcription_status: 'none',
  transcription_status: 'none',
  audio_parts: [],
  is_added_recording: false,
  transcript_appended_at: null,
  notes_deleted_at: null,
  is_linked_to_calendar_event: false,
  ...changes,
})

export const storedNote = (changes: object = {}) => ({
  id: 3,
  note_template_id: null,
  sections: [],
  body: '<p>Feels better.</p>',
  created_at: '2031-05-04T10:01:00.000Z',
  ...changes,
})
