import type { World } from '../../core/world/world.ts'
import { consultationOf } from '../../scripts/catalogue.ts'
import { speakerProfiles, transcribe } from '../../scripts/transcript.ts'
import { scenario } from '../visit/scripted.ts'
import type { StoredVisit } from '../visit/stored.ts'

const SCRIPTS = ['failed', 'empty', 'slow'] as const
const SLOW_MS = 120_000

/** The server transcribes what was recorded: `processing`, then `ready` or `failed`. */
export function startTranscription(world: World, visit: StoredVisit, lastsMs?: number): void {
  const scriptOf = (ruled: string | undefined) => scenario(SCRIPTS, ruled, visit.name)
  Object.assign(visit, { transcription_status: 'processing', updated_at: world.clock.time() })
  world.jobs.start({
    name: 'transcription',
    user: visit.user_id,
    lasts: (ruled) => (scriptOf(ruled) === 'slow' ? SLOW_MS : lastsMs),
    run: (ruled) => {
      const script = scriptOf(ruled)
      visit.transcription_status = script === 'failed' ? 'failed' : 'ready'
      if (script !== 'failed' && script !== 'empty') addTranscript(world, visit)
      visit.updated_at = world.clock.time()
    },
  })
}

// 16,000 samples of 16 bits.
const BYTES_A_SECOND = 32_000

/** Writes down the last recording. One that was added to a finished visit leaves the old lines in place. */
function addTranscript(world: World, visit: StoredVisit): void {
  const bytes = heldBytes(world, visit)
  if (bytes === 0) return
  const script = consultationOf(visit, world.collection('patients').get(visit.patient_id))
  const lines = transcribe(script, {
    startedAt: visit.recording_since ?? visit.start_date,
    seconds: visit.duration - visit.seconds_before || bytes / BYTES_A_SECOND,
    from: visit.transcription.length,
  })
  visit.transcription = [...visit.transcription, ...lines]
  visit.speakers = speakerProfiles(script)
  if (visit.is_added_recording) visit.transcript_appended_at = world.clock.time()
}

function heldBytes(world: World, { id, recording_since }: StoredVisit): number {
  return world
    .collection('audio_parts')
    .filter((part) => part.visit_id === id && part.created_at >= (recording_since ?? ''))
    .reduce((sum, { upload_id }) => sum + (world.collection('audio_uploads').get(upload_id)?.held ?? 0), 0)
}
