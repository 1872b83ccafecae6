import { type StoredUser, canOpenPatient, userRef } from '../../core/people/people.ts'
import type { World } from '../../core/world/world.ts'
import { toAudioPart } from '../audio/stored.ts'
import { toNote } from '../note/stored.ts'
import type { StoredVisit } from './stored.ts'

/** A visit as it stands in lists. */
export function toVisit(world: World, viewer: StoredUser, visit: StoredVisit) {
  const template = world.collection('note_templates').get(visit.note_template_id)
  return {
    id: visit.id,
    user_id: visit.user_id,
    recorded_by: userRef(world, visit.user_id),
    name: visit.name,
    patient_id: visit.patient_id,
    patient: toVisitPatient(world, viewer, visit),
    visit_type: visit.visit_type,
    participant_mode: visit.participant_mode,
    note_template_id: visit.note_template_id,
    note_template: template ? { id: template.id, name: template.name } : null,
    status: visit.status,
    start_date: visit.start_date,
    end_date: visit.end_date,
    duration: visit.duration,
    ...(visit.transcription_pipeline && { transcription_pipeline: visit.transcription_pipeline }),
    created_at: visit.created_at,
    updated_at: visit.updated_at,
    trashed_at: visit.trashed_at,
  }
}

export function toVisitDetail(world: World, viewer: StoredUser, visit: StoredVisit) {
  const isRecorder = viewer.id === visit.user_id
  const isThisVisit = ({ visit_id }: { visit_id: number }) => visit_id === visit.id
  return {
    ...toVisit(world, viewer, visit),
    recording_interruptions: visit.recording_interruptions,
    transcription: visit.transcription,
    speakers: visit.speakers,
    notes: world
      .collection('notes')
      .filter(isThisVisit)
      .map((note) => toNote(world, note)),
    personal_notes: isRecorder ? visit.personal_notes : null,
    prep_notes: isRecorder ? visit.prep_notes : null,
    enhanced_transcription: visit.enhanced_transcription,
    enhanced_transcription_status: visit.enhanced_transcription_status,
    transcription_status: visit.transcription_status,
    audio_parts: world.collection('audio_parts').filter(isThisVisit).map(toAudioPart),
    is_added_recording: visit.is_added_recording,
    transcript_appended_at: visit.transcript_appended_at,
    notes_deleted_at: visit.notes_deleted_at,
    is_linked_to_calendar_event: visit.external_event_id !== null,
  }
}

export function toActiveVisit(world: World, viewer: StoredUser, visit: StoredVisit) {
  const { id, duration, status, patient_id, patient, visit_type, participant_mode } = toVisit(
    world,
    viewer,
    visit,
  )
  const { personal_notes, prep_notes } = visit
  return {
    id,
    duration,
    status,
    patient_id,
    patient,
    visit_type,
    participant_mode,
    personal_notes,
    prep_notes,
  }
}

/** Null beside a `patient_id` when the patient was deleted. */
function toVisitPatient(world: World, viewer: StoredUser, { patient_id }: StoredVisit) {
  const patient = world.collection('patients').get(patient_id)
  if (!patient) return null
  const { id, first_name, last_name, date_of_birth, is_enabled } = patient
  return {
    id,
    first_name,
    last_name,
    date_of_birth,
    is_enabled,
    can_open: canOpenPatient(world, viewer, patient),
  }
}
