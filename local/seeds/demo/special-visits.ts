/*
 * Stages visits that each differ from a plain one in some way: in their notes, their patient,
 * their recording or by lying in the trash. Each starts with `record`; most get a note from
 * `writeUp`, and some are then changed on the returned object. The seeded numbers stay below 140,
 * where the ordinary visits begin.
 */
import { putInTrash } from '../../domains/visits.ts'
import { playedFor } from '../../scripts/catalogue.ts'
import { enhance } from '../../scripts/enhanced-transcript.ts'
import { allFindings } from '../../scripts/findings.ts'
import { followUp } from '../../scripts/follow-up.ts'
import { therapy } from '../../scripts/therapy.ts'
import { transcribe } from '../../scripts/transcript.ts'
import type { Practice } from '../practice.ts'
import { dayAt, earlierToday } from '../times.ts'
import { manyRevisions } from './note-history.ts'
import { later, record, writeUp } from './recorded-visit.ts'

const DANIEL_ID = 4
const DELETED_PATIENT = 10
const THREE_HOURS = 10_800

/** One finished visit for each thing that a visit page can show. */
export function specialVisits(practice: Practice): void {
  notes(practice)
  suggestions(practice)
  recordings(practice)
  trash(practice)
}

function notes(practice: Practice): void {
  const { world } = practice
  const helen = record(practice, 110, 1, {
    start_date: dayAt(world, -1, '09:30'),
    personal_notes: 'Bring up the knee next time.\nHer daughter Kate may call about the blood test.',
  })
  // The order of these three notes matters, because `writeUp` numbers and dates them by how many
  // exist: the tailored note with the long history is first, the rated one second, the Spanish one
  // third.
  manyRevisions(practice, writeUp(practice, helen, null))
  const rated = writeUp(practice, helen, 1)
  writeUp(practice, helen, 12, allFindings(playedFor(followUp), 'es'))
  // The rating takes the id of its note and is dated ten minutes after it.
  world.collection('note_ratings').put({
    id: rated.id,
    note_id: rated.id,
    rating: 'down',
    reasons: ['too_long'],
    comment: null,
    created_at: later(rated.created_at, 600),
  })

  // No `writeUp` follows, so this visit is finished but has no note.
  record(practice, 112, 7, { start_date: earlierToday(world, 75) })
  const deleted = record(practice, 113, 6, {
    name: 'Blood pressure follow-up',
    start_date: dayAt(world, -3, '10:00'),
  })
  // No note is ever written here; the time alone, an hour after the start, says that there were
  // some.
  deleted.notes_deleted_at = later(deleted.start_date, 3_600)
  // Overrides what `record` computes: an empty transcript and twelve seconds.
  record(practice, 114, 8, { start_date: dayAt(world, -3, '15:00'), transcription: [], duration: 12 })
  writeUp(practice, record(practice, 125, DELETED_PATIENT, { start_date: dayAt(world, -30, '14:00') }), null)
  // User 4 belongs to the clinic, so in any other practice the visit stays with the owner.
  const byDaniel = practice.isClinic ? { user_id: DANIEL_ID } : {}
  writeUp(practice, record(practice, 126, 4, { start_date: dayAt(world, -1, '13:00'), ...byDaniel }), 2)
  const dictated = { start_date: dayAt(world, -5, '17:30'), visit_type: 'dictation' } as const
  writeUp(practice, record(practice, 127, 12, dictated), 4)
}

function suggestions(practice: Practice): void {
  const { world } = practice
  // The visit has no patient, but its personal notes name one who is on the list under number 7.
  const twoNames = { personal_notes: 'Ingrid Solberg was waiting outside. Was this her appointment?' }
  writeUp(practice, record(practice, 121, null, { start_date: earlierToday(world, 180), ...twoNames }), null)
  // No seeded patient has this name. The same conversation goes to `record` and to `allFindings`;
  // left to its default, `writeUp` would choose one by the visit, which has no patient to go by.
  const newcomer = playedFor(followUp, { first_name: 'Theresa', last_name: 'Whitlock' })
  const unknown = record(practice, 122, null, { start_date: earlierToday(world, 240) }, newcomer)
  writeUp(practice, unknown, null, allFindings(newcomer))
  writeUp(practice, record(practice, 123, 1, { start_date: dayAt(world, -1, '11:00') }), 1)
  const session = playedFor(therapy)
  const unlinked = record(practice, 124, null, { start_date: dayAt(world, -1, '15:30') }, session)
  writeUp(practice, unlinked, 2, allFindings(session))
}

function recordings(practice: Practice): void {
  const { world } = practice
  const enhanced = record(practice, 128, 1, { start_date: dayAt(world, -6, '10:30') })
  // Needs the transcript that `record` has made, so it can't be passed in with the other fields.
  enhanced.enhanced_transcription = enhance(playedFor(followUp), enhanced.transcription)
  enhanced.enhanced_transcription_status = 'ready'
  writeUp(practice, enhanced, null)

  const interrupted = record(practice, 129, 1, { start_date: dayAt(world, -8, '09:00') })
  const reasons = ['connection_lost', 'mic_lost', 'socket_closed', 'offline', 'save_failed']
  // Starts lie 90 seconds apart and ends 100, so each break is ten seconds longer than the one
  // before: the first runs from 60 to 75 seconds, the fifth from 420 to 475. None reaches into the
  // next.
  interrupted.recording_interruptions = reasons.map((reason, index) => ({
    started_at: later(interrupted.start_date, 60 + index * 90),
    resumed_at: later(interrupted.start_date, 75 + index * 100),
    reason,
  }))
  writeUp(practice, interrupted, null)

  const start_date = dayAt(world, -9, '13:00')
  // Both fields are needed, because `record` works out the end from the length of the script and
  // not from a given duration.
  const long = record(practice, 130, 1, {
    start_date,
    duration: THREE_HOURS,
    end_date: later(start_date, THREE_HOURS),
  })
  const spoken = playedFor(followUp)
  // The new timestamps replace those from `transcribe` and put the lines nine seconds apart: the
  // 101st comes 900 seconds after the start.
  long.transcription = transcribe(spoken, { startedAt: start_date, seconds: 7_200 }).map((line, index) => ({
    ...line,
    timestamp: Date.parse(start_date) / 1000 + index * 9,
  }))
  writeUp(practice, long, null)
}

function trash(practice: Practice): void {
  const { world } = practice
  // Seeded number, patient and days spent in the trash.
  for (const [seeded, patient, days] of [
    [131, 6, 26],
    [132, 7, 15],
    [133, 8, 0],
  ] as const) {
    // Held two days or so before it was thrown away, which keeps the dates in order.
    const visit = record(practice, seeded, patient, { start_date: dayAt(world, -days - 2, '12:00') })
    writeUp(practice, visit, null)
    // The extra minute keeps even the visit with 0 days in the past: it went to the trash a minute
    // ago.
    putInTrash(world, visit, world.clock.time(-days * 86_400_000 - 60_000))
  }
}
