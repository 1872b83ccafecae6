import { z } from 'zod'
import type { Language } from '../../scripts/consultation.ts'
import type { EnhancedTranscription } from '../../scripts/enhanced-transcript.ts'
import type { SpeakerProfile, TranscriptEntry } from '../../scripts/transcript.ts'

type VisitType = 'in_person' | 'telehealth' | 'dictation'

export const visitStatus = z.enum(['pending', 'in_progress', 'paused', 'completed'])
/** The user's visit that is open now, whether recorded or paused. */
export const isActive = ({ status }: { status: z.infer<typeof visitStatus> }) =>
  status === 'in_progress' || status === 'paused'

type TranscriptionStatus = 'none' | 'uploading' | 'processing' | 'ready' | 'failed'

type Interruption = {
  started_at: string
  /** Null while it is still open. */
  resumed_at: string | null
  reason: string
}

export type StoredVisit = {
  id: number
  team_id: number
  /** Who records it. */
  user_id: number
  name: string | null
  patient_id: number | null
  visit_type: VisitType | null
  participant_mode: 'individual' | 'group'
  note_template_id: number | null
  status: z.infer<typeof visitStatus>
  start_date: string
  end_date: string | null
  /** Recorded seconds. */
  duration: number
  /** Unknown until something is recorded. */
  transcription_pipeline: 'realtime' | 'prerecorded' | 'uploaded' | null
  created_at: string
  updated_at: string
  trashed_at: string | null
  recording_interruptions: Interruption[]
  transcription: TranscriptEntry[]
  speakers: SpeakerProfile[] | null
  personal_notes: string | null
  prep_notes: string | null
  enhanced_transcription: EnhancedTranscription | null
  enhanced_transcription_status: 'none' | 'pending' | 'ready' | 'failed'
  transcription_status: TranscriptionStatus
  is_added_recording: boolean
  transcript_appended_at: string | null
  notes_deleted_at: string | null
  /** The calendar event that it was made from or linked to. */
  external_calendar_id: string | null
  external_event_id: string | null

  /** Hidden: never part of an answer. */
  /** The time that it was planned for: since its first start, `start_date` says when it was held. */
  planned_start: string | null
  detected_language: Language | null
  stop_reason: string | null
  /** When the recording began that goes on or ended last, and how many seconds there were before it. */
  recording_since: string | null
  seconds_before: number
  /** Its recorded audio can be sent and transcribed for 24 hours from here. */
  completed_at: string | null
  /** All audio had arrived before the visit was completed. */
  is_audio_complete: boolean
  /** `ready` looks for names when asked; `none` and `new` are scenarios of tests. */
  patient_suggestion: 'pending' | 'ready' | 'dismissed' | 'none' | 'new'
  is_event_suggestion_dismissed: boolean
  is_note_being_written: boolean
  /** A demo visit whose transcript gets ready this long after it is first opened. */
  ready_after_ms?: number
}

declare module '../../core/world/world.ts' {
  interface Collections {
    visits: StoredVisit
  }
}

/** A visit that has only been planned; `given` says the rest. */
export function newVisit(
  given: Partial<StoredVisit> & Pick<StoredVisit, 'team_id' | 'user_id' | 'start_date' | 'created_at'>,
): Omit<StoredVisit, 'id'> {
  return {
    name: null,
    patient_id: null,
    visit_type: null,
    participant_mode: 'individual',
    note_template_id: null,
    status: 'pending',
    end_date: null,
    duration: 0,
    transcription_pipeline: null,
    updated_at: given.created_at,
    trashed_at: null,
    recording_interruptions: [],
    transcription: [],
    speakers: null,
    personal_notes: null,
    prep_notes: null,
    enhanced_transcription: null,
    enhanced_transcription_status: 'none',
    transcription_status: 'none',
    is_added_recording: false,
    transcript_appended_at: null,
    notes_deleted_at: null,
    external_calendar_id: null,
    external_event_id: null,
    planned_start: null,
    detected_language: null,
    stop_reason: null,
    recording_since: null,
    seconds_before: 0,
    completed_at: null,
    is_audio_complete: false,
    patient_suggestion: 'ready',
    is_event_suggestion_dismissed: false,
    is_note_being_written: false,
    ...given,
  }
}
