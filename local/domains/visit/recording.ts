import type { StoredUser } from '../../core/people/people.ts'
import { invalid } from '../../core/server/refusal.ts'
import type { World } from '../../core/world/world.ts'
import { transcribeOnceSent } from '../audio/parts.ts'
import { scenario } from './scripted.ts'
import { isActive, type StoredVisit } from './stored.ts'

export const AUDIO_LIFETIME_MS = 24 * 3_600_000

/** Starts, goes on after a pause, or adds to a finished visit. */
export function record(world: World, user: StoredUser, visit: StoredVisit, recordsAudio: boolean): void {
  if (visit.transcription_pipeline === 'uploaded') invalid({ status: 'An uploaded recording cannot go on.' })
  completeOpen(world, visit.user_id, 'replaced', visit)
  const isAdded = visit.status === 'completed'
  if (visit.status === 'pending') visit.planned_start = visit.start_date
  if (isAdded || visit.status === 'pending') {
    visit.transcription_pipeline = recordsAudio ? user.pipeline : 'realtime'
    visit.is_added_recording = isAdded && visit.transcription_pipeline === 'prerecorded'
    visit.recording_since = world.clock.time()
    visit.seconds_before = visit.duration
    visit.transcription_status = 'none'
    visit.is_audio_complete = false
  }
  visit.status = 'in_progress'
}

/** One recording at a time, and none that its recorder can no longer end. */
export function completeOpen(
  world: World,
  userId: number,
  stopReason: string | null,
  except?: StoredVisit,
): void {
  const isOpen = (visit: StoredVisit) => visit.user_id === userId && visit !== except && isActive(visit)
  for (const open of world.collection('visits').filter(isOpen)) complete(world, open, stopReason)
}

export function complete(world: World, visit: StoredVisit, stop_reason: string | null): void {
  const now = world.clock.time()
  const isUploaded = visit.transcription_pipeline === 'uploaded'
  const end_date = isUploaded ? endOfRecording(visit) : now
  Object.assign(visit, { status: 'completed', end_date, completed_at: now, updated_at: now, stop_reason })
  visit.transcription_pipeline ??= 'realtime'
  const recorder = world.collection('users').get(visit.user_id)
  if (recorder) recorder.has_recorded_visit = true
  if (visit.transcription_pipeline !== 'realtime') awaitAudio(world, visit)
  if (visit.patient_id === null) findPatient(world, visit)
}

function endOfRecording({ start_date, duration }: StoredVisit): string {
  return new Date(Date.parse(start_date) + duration * 1000).toISOString()
}

/** The transcription waits for the audio, but not for ever. */
function awaitAudio(world: World, visit: StoredVisit): void {
  const { completed_at } = visit
  visit.transcription_status = 'uploading'
  const expires_at = world.clock.time(AUDIO_LIFETIME_MS)
  for (const { upload_id } of world
    .collection('audio_parts')
    .filter(({ visit_id }) => visit_id === visit.id)) {
    Object.assign(world.collection('audio_uploads').get(upload_id) ?? {}, { expires_at })
  }
  if (visit.is_audio_complete) transcribeOnceSent(world, visit)
  world.clock.after(AUDIO_LIFETIME_MS, () => {
    const isStillWaiting = visit.transcription_status === 'uploading' && visit.completed_at === completed_at
    if (isStillWaiting) visit.transcription_status = 'failed'
  })
}

function findPatient(world: World, visit: StoredVisit): void {
  visit.patient_suggestion = 'pending'
  world.jobs.start({
    name: 'patient-suggestion',
    user: visit.user_id,
    run: (ruled) => {
      if (visit.patient_suggestion !== 'pending') return
      visit.patient_suggestion = scenario(['none', 'new'], ruled, visit.name) ?? 'ready'
    },
  })
}
