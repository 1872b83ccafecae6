import { personalNotesToText } from '@/services/notes'
import { formatPatientName } from '@/services/patients/records'
import { isLiveVisitStatus, type RecordingInterruption, type VisitDetail } from '@/services/visits'
import { mergeTranscripts } from './merge-transcripts'
import { withStoredNotes } from './notes-steps'
import {
  hasUnsavedNotes,
  liveDurationSeconds,
  type LiveVisit,
  type TakeStep,
  type TypedNotes,
} from './records'
import { linesFor, type OwnWords } from './speaker-numbers'

/** What a page had not saved when it was left. */
export interface KeptWords extends OwnWords, Pick<LiveVisit, 'duration'> {
  visitId: number
  /** Missing when they stay with their page. */
  notes?: TypedNotes
}

type Interruptions = readonly RecordingInterruption[]

const startOf = ({ startedAt }: RecordingInterruption) => Date.parse(startedAt)

/** An interruption that began here may have ended elsewhere. */
function mergeInterruptions(stored: Interruptions, own: Interruptions) {
  const isNews = (each: RecordingInterruption) => {
    const same = own.find((known) => startOf(known) === startOf(each))
    return !same || (same.resumedAt === null && each.resumedAt !== null)
  }
  const news = stored.filter(isNews)
  if (news.length === 0) return own
  const starts = new Set(news.map(startOf))
  return [...news, ...own.filter((each) => !starts.has(startOf(each)))]
    .toSorted((one, other) => startOf(one) - startOf(other))
    .map(endedByNext)
}

/** The recording went on before it could be interrupted again, or on another device. */
const endedByNext = (each: RecordingInterruption, index: number, all: Interruptions) => {
  const next = all[index + 1]
  return next && each.resumedAt === null ? { ...each, resumedAt: next.startedAt } : each
}

/**
 * A visit that was read before the last save of the notes, and comes late, says nothing new of them. While some are
 * typed, their own autosave takes in what is stored: it tells of lines that both have changed.
 */
const hasNewerNotes = (live: LiveVisit, { updatedAt }: VisitDetail) =>
  !hasUnsavedNotes(live) && !(Date.parse(updatedAt) < Date.parse(live.saved.updatedAt))

/** Takes in what another window or device has saved of the same visit. Nothing that is known here gets lost. */
export function withStored(live: LiveVisit, visit: VisitDetail, now: number) {
  const { transcription } = visit
  const recordingInterruptions = visit.recordingInterruptions ?? []
  const hasNotes = hasNewerNotes(live, visit)
  const own = linesFor({ transcript: transcription, recordingInterruptions }, live)
  const { transcript, isStored } = mergeTranscripts(transcription, own, live.saved.transcript)
  return {
    patientName: formatPatientName(visit.patient),
    transcript,
    duration: live.duration + Math.max(0, visit.duration - liveDurationSeconds(live, now)),
    recordingInterruptions: mergeInterruptions(recordingInterruptions, live.recordingInterruptions),
    ...(hasNotes && withStoredNotes(live, personalNotesToText(visit.personalNotes ?? ''), now)),
    saved: {
      transcript: isStored ? transcript : transcription,
      duration: visit.duration,
      updatedAt: hasNotes ? visit.updatedAt : live.saved.updatedAt,
    },
  }
}

/** Takes in what the page before a reload had not saved. */
function withKept(live: LiveVisit, kept: KeptWords): Partial<LiveVisit> {
  if (live.visitId !== kept.visitId || !isLiveVisitStatus(live.visitStatus)) return {}
  const { transcript, isStored } = mergeTranscripts(live.transcript, linesFor(live, kept))
  const recordingInterruptions = mergeInterruptions(live.recordingInterruptions, kept.recordingInterruptions)
  return {
    transcript: isStored ? live.transcript : transcript,
    duration: Math.max(live.duration, kept.duration),
    recordingInterruptions,
    recordingInterruptionsDirty:
      live.recordingInterruptionsDirty || recordingInterruptions.length > live.recordingInterruptions.length,
    ...kept.notes,
  }
}

export const otherWindowSteps = <Taken>(take: TakeStep<Taken>) => ({
  /** Another window or device may have saved more of the visit. */
  takeStored: (visit: VisitDetail) =>
    take((live, now) =>
      live.visitId === visit.id && isLiveVisitStatus(visit.status) ? withStored(live, visit, now) : {},
    ),
  restoreKeptWords: (kept: KeptWords) => take((live) => withKept(live, kept)),
})
