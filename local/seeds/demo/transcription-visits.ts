/*
 * Adds visits to a practice whose audio is transcribed after it was recorded or uploaded, in
 * finished, waiting, failed, uploading and extended states. Fields that several visits share are
 * gathered in small objects and spread into `record` or `plan`, and the visit that comes back goes
 * on to `writeUp` or `addAudio`. `transcriptionVisits` is the entry and hands the same practice to
 * two helpers at its end.
 */
import type { StoredVisit } from '../../domains/visit/stored.ts'
import { consultationOf } from '../../scripts/catalogue.ts'
import { findingsOf } from '../../scripts/findings.ts'
import { transcribe } from '../../scripts/transcript.ts'
import type { Practice } from '../practice.ts'
import { dayAt, earlierToday } from '../times.ts'
import { addAudio, later, plan, record, writeUp } from './recorded-visit.ts'

const READY_AFTER_MS = 20_000
const FIFTEEN_MINUTES = 900

/** Visits whose recorded audio the server transcribes, in each state of that work. */
export function transcriptionVisits(practice: Practice): void {
  const { world } = practice
  // Spreading is shallow, so visits 115, 116 and 117 are handed one and the same empty array:
  // replace it, as `addedRecording` does with its own, instead of pushing to it.
  const onServer: Partial<StoredVisit> = {
    transcription_pipeline: 'prerecorded',
    transcription: [],
    speakers: null,
  }

  const rosa = record(practice, 111, 2, {
    start_date: dayAt(world, -2, '10:00'),
    transcription_pipeline: 'prerecorded',
  })
  writeUp(practice, rosa, null)

  // `earlierToday` stops at midnight: at 01:00, the 45 minutes of this visit give 00:15, but the
  // 120 minutes of visit 116 give 00:00.
  const waiting = { transcription_status: 'processing', ready_after_ms: READY_AFTER_MS } as const
  addAudio(
    practice,
    record(practice, 115, 3, { start_date: earlierToday(world, 45), ...onServer, ...waiting }),
    'finished',
  )

  const failed = { ...onServer, transcription_status: 'failed' } as const
  addAudio(
    practice,
    record(practice, 116, 6, { start_date: earlierToday(world, 120), ...failed }),
    'finished',
  )
  addAudio(
    practice,
    record(practice, 117, 7, { start_date: dayAt(world, -2, '16:00'), ...failed }),
    'finished',
  )

  uploadedFiles(practice)
  addedRecording(practice)
}

function uploadedFiles(practice: Practice): void {
  const { world } = practice
  const uploaded = { transcription_pipeline: 'uploaded', duration: FIFTEEN_MINUTES } as const
  const stopped = { ...uploaded, transcription_status: 'uploading' } as const
  addAudio(
    practice,
    plan(practice, 118, 8, { start_date: earlierToday(world, 300), ...stopped }),
    'uploading',
  )
  const failed: Partial<StoredVisit> = { transcription: [], speakers: null, transcription_status: 'failed' }
  const broken = { start_date: earlierToday(world, 330), ...uploaded, ...failed }
  addAudio(practice, record(practice, 119, 9, broken), 'finished')
}

/** The note was written before the second recording. */
function addedRecording(practice: Practice): void {
  const { world } = practice
  const start_date = dayAt(world, -4, '11:00')
  const visit = record(practice, 120, 1, {
    start_date,
    transcription_pipeline: 'prerecorded',
    is_added_recording: true,
  })
  const script = consultationOf(visit, world.collection('patients').get(visit.patient_id))
  visit.transcription = visit.transcription.slice(0, 24)
  // The findings come from the entries kept above, at most 24. Joining the second recording before
  // this call would let it into the note.
  writeUp(practice, visit, null, findingsOf(visit.transcription))
  const startedAt = later(start_date, 2_400)
  // `from` counts the kept entries, so it has to be read before the added ones are joined to them.
  const added = transcribe(script, { startedAt, seconds: 120, from: visit.transcription.length })
  visit.transcription = [...visit.transcription, ...added]
  visit.transcript_appended_at = later(startedAt, 180)
  addAudio(practice, visit, 'finished')
}
