import { z } from 'zod'
import { language } from '../../scripts/consultation.ts'
import { canOpenPatient, requireAgreement, type StoredUser } from '../../core/people/people.ts'
import { invalid, refuse } from '../../core/server/refusal.ts'
import { id, optionalText, seconds, time } from '../../core/server/values.ts'
import type { World } from '../../core/world/world.ts'
import { managesRecords } from './access.ts'
import { complete, record } from './recording.ts'
import { checkSchedule } from './schedule.ts'
import { isActive, visitStatus, type StoredVisit } from './stored.ts'

export const visitName = optionalText(255).transform((text) => text?.trim() || null)
export const visitType = z.enum(['in_person', 'telehealth', 'dictation']).nullable()

const SPEAKER = /^(speaker-[1-9]\d*|unknown)$/

export const VISIT_CHANGES = z
  .object({
    name: visitName,
    patient_id: id.nullable(),
    visit_type: visitType,
    note_template_id: id.nullable(),
    start_date: time,
    end_date: time.nullable(),
    personal_notes: optionalText(10_000),
    prep_notes: optionalText(10_000),
    status: visitStatus.exclude(['pending']),
    records_audio: z.boolean(),
    duration: z.int().nonnegative(),
    transcription: z.array(
      z.object({
        speaker: z.string().regex(SPEAKER),
        text: z.string(),
        timestamp: seconds,
        order: z.int(),
      }),
    ),
    detected_language: language,
    recording_interruptions: z.array(
      z.object({
        started_at: time,
        resumed_at: time.nullable(),
        reason: z.enum([
          'mic_lost',
          'connection_lost',
          'socket_closed',
          'connect_failed',
          'token_refresh_failed',
          'mic_permission_denied',
          'offline',
          'save_failed',
          'system_audio_unavailable',
          'app_restarted_mid_visit',
        ]),
      }),
    ),
    stop_reason: z.enum(['user', 'auto_end_call_finished', 'auto_duration_limit', 'replaced']),
  })
  .partial()

export type VisitChanges = z.output<typeof VISIT_CHANGES>

/** Everyone who looks after the record may change these; all else is for the recorder alone. */
const DETAILS = ['name', 'patient_id', 'visit_type', 'note_template_id', 'start_date', 'end_date']

/** Checks everything first, so that a refused change changes nothing. */
export function changeVisit(world: World, user: StoredUser, visit: StoredVisit, changes: VisitChanges): void {
  checkRights(world, user, visit, changes)
  checkRecords(world, user, changes)
  checkState(world, visit, changes)
  const { status, records_audio, transcription, stop_reason, ...plain } = changes
  if (status === 'in_progress') record(world, user, visit, records_audio ?? false)
  if (status === 'paused') visit.status = 'paused'
  Object.assign(visit, plain, { updated_at: world.clock.time() })
  const isServerTranscribed = ['prerecorded', 'uploaded'].includes(visit.transcription_pipeline ?? '')
  if (transcription && !isServerTranscribed) {
    visit.transcription = transcription.map((line, index) => ({ id: index + 1, ...line }))
  }
  if (status === 'completed') complete(world, visit, stop_reason ?? null)
}

function checkRights(world: World, user: StoredUser, visit: StoredVisit, changes: VisitChanges): void {
  // One that is open goes on to its end.
  if (changes.status === 'in_progress' && !isActive(visit)) requireAgreement(world, user)
  if (visit.user_id === user.id) return
  const isDetailsOnly = Object.keys(changes).every((field) => DETAILS.includes(field))
  if (!isDetailsOnly || !managesRecords(world, user)) refuse('forbidden')
}

function checkRecords(world: World, user: StoredUser, { patient_id, note_template_id }: VisitChanges): void {
  const patient = world.collection('patients').get(patient_id)
  if (patient_id && !(patient && canOpenPatient(world, user, patient)))
    invalid({ patient_id: 'Unknown patient.' })
  if (note_template_id && !world.collection('note_templates').get(note_template_id)) {
    invalid({ note_template_id: 'Unknown template.' })
  }
}

function checkState(world: World, visit: StoredVisit, changes: VisitChanges): void {
  const { status, recording_interruptions, prep_notes, start_date, end_date } = changes
  const isRecordingChange =
    status !== undefined || changes.duration !== undefined || changes.transcription || recording_interruptions
  if (visit.status === 'completed' && status !== 'in_progress' && isRecordingChange)
    refuse('visit_already_completed')
  if (recording_interruptions && recording_interruptions.length < visit.recording_interruptions.length) {
    refuse('recording_interruptions_shorter_than_stored')
  }
  if (prep_notes !== undefined && prep_notes !== visit.prep_notes && hasBegun(world, visit))
    refuse('prep_notes_locked')
  if (start_date === undefined && end_date === undefined) return
  if (visit.status !== 'pending' || visit.transcription_pipeline === 'uploaded') {
    invalid({ [start_date ? 'start_date' : 'end_date']: 'Only a planned visit can be moved.' })
  }
  checkSchedule(world, {
    ...visit,
    start_date: start_date ?? visit.start_date,
    end_date: end_date ?? visit.end_date,
  })
}

function hasBegun(world: World, { id, status }: StoredVisit): boolean {
  return (
    status !== 'pending' || world.collection('notes').find(({ visit_id }) => visit_id === id) !== undefined
  )
}
