import type { World } from '../../core/world/world.ts'
import { type AudioUpload, turnsSaidIn } from '../../outside/audio-uploads.ts'
import type { Said } from '../../outside/recogniser.ts'
import { consultationOf } from '../../scripts/catalogue.ts'
import { speakerProfiles, transcribe, type TranscriptEntry } from '../../scripts/transcript.ts'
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
      const finish = (lines: TranscriptEntry[]) => {
        addLines(world, visit, lines)
        visit.transcription_status = script === 'failed' ? 'failed' : 'ready'
        visit.updated_at = world.clock.time()
      }
      const lines = script === 'failed' || script === 'empty' ? [] : transcriptOf(world, visit)
      if (lines instanceof Promise) void lines.then(finish)
      else finish(lines)
    },
  })
}

/** A recording that was added to a finished visit leaves the old lines in place. */
function addLines(world: World, visit: StoredVisit, lines: TranscriptEntry[]): void {
  if (lines.length === 0) return
  visit.transcription = [...visit.transcription, ...lines]
  if (visit.is_added_recording) visit.transcript_appended_at = world.clock.time()
}

// 16,000 samples of 16 bits.
const BYTES_A_SECOND = 32_000

/** What was said in the last recording, or the consultation that is played for it. */
function transcriptOf(world: World, visit: StoredVisit): TranscriptEntry[] | Promise<TranscriptEntry[]> {
  const recordings = recordingsOf(world, visit)
  const startedAt = visit.recording_since ?? visit.start_date
  const from = visit.transcription.length
  const turns = recordings.map(turnsSaidIn)
  if (turns.some(Boolean)) return linesSaid(recordings, turns, Date.parse(startedAt) / 1000, from)

  const seconds = recordings.reduce((sum, { held }) => sum + held, 0) / BYTES_A_SECOND
  if (seconds === 0) return []
  const script = consultationOf(visit, world.collection('patients').get(visit.patient_id))
  visit.speakers = speakerProfiles(script)
  return transcribe(script, { startedAt, seconds: visit.duration - visit.seconds_before || seconds, from })
}

async function linesSaid(
  recordings: AudioUpload[],
  turns: (Promise<Said[]> | undefined)[],
  startSeconds: number,
  from: number,
): Promise<TranscriptEntry[]> {
  let start = startSeconds
  const lines: Omit<TranscriptEntry, 'id' | 'order'>[] = []
  for (const [index, said] of turns.entries()) {
    for (const { words } of (await said) ?? []) {
      const [first = { voice: 0, start: 0 }] = words
      const text = words.map((word) => word.text).join(' ')
      lines.push({ speaker: `speaker-${first.voice + 1}`, text, timestamp: start + first.start / 1000 })
    }
    start += (recordings[index]?.held ?? 0) / BYTES_A_SECOND
  }
  return lines.map((line, index) => ({ ...line, id: from + index + 1, order: from + index + 1 }))
}

function recordingsOf(world: World, { id, recording_since }: StoredVisit): AudioUpload[] {
  return world
    .collection('audio_parts')
    .filter((part) => part.visit_id === id && part.created_at >= (recording_since ?? ''))
    .flatMap(({ upload_id }) => world.collection('audio_uploads').get(upload_id) ?? [])
}
