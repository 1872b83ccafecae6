/*
 * Runs the demo seed, then rewrites its visit 101 in place as a recording that began 12 minutes
 * ago. Start, duration and transcript all derive from the same 720 seconds, so they agree.
 */
import type { World } from '../core/world/world.ts'
import { consultationOf } from '../scripts/catalogue.ts'
import { transcribe } from '../scripts/transcript.ts'
import { demo } from './demo.ts'
import { minutesFromNow } from './times.ts'

const RECORDED_SECONDS = 720

/** The demo practice while its owner records: for reloads, second windows and recovery. */
export function live(world: World): void {
  demo(world)
  const visit = world.collection('visits').get(101)
  if (!visit) throw new Error('The demo practice has no visit 101.')
  const start_date = minutesFromNow(world, -RECORDED_SECONDS / 60)
  const script = consultationOf(visit, world.collection('patients').get(visit.patient_id))
  // The one interruption began a minute ago and has no `resumed_at`, so the visit opens with its
  // connection still lost.
  Object.assign(visit, {
    status: 'in_progress',
    start_date,
    end_date: null,
    recording_since: start_date,
    duration: RECORDED_SECONDS,
    transcription_pipeline: 'realtime',
    transcription: transcribe(script, { startedAt: start_date, seconds: RECORDED_SECONDS }),
    recording_interruptions: [
      { started_at: minutesFromNow(world, -1), resumed_at: null, reason: 'connection_lost' },
    ],
  })
}
