/*
 * Builds visits for the other seeds, step by step. `plan` stores one that is yet to be held,
 * `record` completes it with a transcript from a scripted conversation, and `writeUp` adds a note
 * drawn from the findings of that conversation. Patients and users have to be stored first,
 * because the script is chosen with the patient's record and the author is looked up by id.
 */
import type { World } from '../../core/world/world.ts'
import type { StoredNote } from '../../domains/note/stored.ts'
import { draftNote, storeNote } from '../../domains/note/write.ts'
import { newVisit, type StoredVisit } from '../../domains/visit/stored.ts'
import { newAudioUpload } from '../../outside/audio-uploads.ts'
import { consultationOf } from '../../scripts/catalogue.ts'
import type { Consultation } from '../../scripts/consultation.ts'
import { allFindings, type Findings } from '../../scripts/findings.ts'
import { mainLanguage, speakerProfiles } from '../../scripts/transcript.ts'
import type { Practice } from '../practice.ts'

const DAY_SECONDS = 86_400
/**
 * Every turn gets the same time, however long its text is, so both the duration and the timestamps
 * follow from the number of turns.
 */
const SECONDS_A_TURN = 14
const AUDIO_BYTES = 3_200_000

type Given = Partial<StoredVisit> & Pick<StoredVisit, 'start_date'>

/**
 * Returns UTC in ISO format. A `time` that can't be parsed makes `toISOString` throw a RangeError.
 */
export function later(time: string, seconds: number): string {
  return new Date(Date.parse(time) + seconds * 1000).toISOString()
}

/** A planned visit of the owner. `patient` is the seeded id of the clinic. */
export function plan(
  { world, owner, id }: Practice,
  seeded: number,
  patient: number | null,
  given: Given,
): StoredVisit {
  // A null patient stays null, which gives a visit with nobody linked. `given` comes last, so it
  // can hand the visit to another user.
  const visit = newVisit({
    patient_id: patient && id(patient),
    visit_type: 'in_person',
    team_id: owner.team_id,
    user_id: owner.id,
    created_at: later(given.start_date, -DAY_SECONDS),
    ...given,
  })
  return world.collection('visits').put({ id: id(seeded), ...visit })
}

/** A finished visit, in which the conversation of its patient (or `script`) was held once from end to end. */
export function record(
  practice: Practice,
  seeded: number,
  patient: number | null,
  given: Given,
  script?: Consultation,
): StoredVisit {
  const { world, owner } = practice
  const visit = plan(practice, seeded, patient, given)
  // A script that is passed in wins. Otherwise the choice rests on the visit and its patient, and
  // there may be none.
  const spoken = script ?? consultationOf(visit, patientOf(world, visit))
  const duration = spoken.turns.length * SECONDS_A_TURN
  const end_date = later(visit.start_date, duration)
  const transcription_pipeline = given.transcription_pipeline ?? owner.pipeline
  const isLive = transcription_pipeline === 'realtime'
  // Changes the planned visit in place. `given` is spread a second time so that a caller's
  // transcript or duration beats the computed one. A given duration doesn't move `end_date`, so a
  // caller who needs the two to agree passes both.
  return Object.assign(visit, {
    status: 'completed',
    duration,
    end_date,
    completed_at: end_date,
    updated_at: end_date,
    recording_since: visit.start_date,
    transcription_pipeline,
    transcription_status: isLive ? 'none' : 'ready',
    transcription: spoken.turns.map(({ speaker, text }, index) => ({
      id: index + 1,
      speaker: `speaker-${speaker + 1}`,
      text,
      timestamp: Date.parse(visit.start_date) / 1000 + index * SECONDS_A_TURN,
      order: index + 1,
    })),
    speakers: isLive ? null : speakerProfiles(spoken),
    detected_language: mainLanguage(spoken),
    ...given,
  })
}

/**
 * Writes the note that the product would write after the whole conversation. `template` is the seeded id; null
 * stands for a tailored note.
 */
export function writeUp(
  { world, id }: Practice,
  visit: StoredVisit,
  template: number | null,
  findings: Findings = allFindings(consultationOf(visit, patientOf(world, visit))),
): StoredNote {
  // The note belongs to whoever held the visit, who need not be the owner of the practice.
  const author = world.collection('users').get(visit.user_id)
  if (!author) throw new Error(`Nobody recorded visit ${visit.id}.`)
  // Numbers below 10 are system templates with fixed ids; others go through `id()`, and null is
  // passed on as it is.
  const isSystem = template !== null && template < 10
  const draft = draftNote(world, findings, template && (isSystem ? template : id(template)))
  // The count of notes already there sets both time and id: the second note of visit 110 is number
  // 1102 and is dated two minutes after the end. An eleventh note would take the id of the next
  // visit's first.
  const earlier = world.collection('notes').filter(({ visit_id }) => visit_id === visit.id).length
  const created_at = later(visit.end_date ?? visit.start_date, 60 * (earlier + 1))
  return storeNote(world, author, visit, draft, { id: visit.id * 10 + earlier + 1, created_at })
}

function patientOf(world: World, { patient_id }: StoredVisit) {
  return world.collection('patients').get(patient_id)
}

/** Recorded audio that storage holds, so that it can be transcribed (again). */
export function addAudio({ world }: Practice, visit: StoredVisit, status: 'uploading' | 'finished'): void {
  const upload = newAudioUpload(`demo-${visit.id}`)
  // The upload and its part name their states differently: a finished part goes with a complete
  // upload, one still uploading with an open one.
  const state = status === 'finished' ? 'complete' : 'open'
  world.collection('audio_uploads').put({ ...upload, held: AUDIO_BYTES, state })
  world.collection('audio_parts').put({
    id: visit.id * 10 + 1,
    visit_id: visit.id,
    number: 1,
    status,
    created_at: visit.start_date,
    announced_at: 0,
    client_id: `demo-${visit.id}`,
    upload_id: upload.id,
  })
}
