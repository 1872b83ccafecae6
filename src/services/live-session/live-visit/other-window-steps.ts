import { personalNotesToText } from '@/services/notes'
import { formatPatientName } from '@/services/patients/records'
import { isLiveVisitStatus, type VisitDetail } from '@/services/visits'
import { withStoredNotes } from './notes-steps'
import { joinRecordings, recordingOf, storedRecording } from './recording'
import { hasUnsavedNotes, type LiveVisit, type Recording, type TakeStep, type TypedNotes } from './records'
import type { OwnWords } from './speaker-numbers'

/** What a page had not saved when it was left. */
export interface KeptWords extends OwnWords, Recording {
  visitId: number
  /** Missing when they stay with their page. */
  notes?: TypedNotes
}

/**
 * A visit that was read before the last save of the notes, and comes late, says nothing new of them. While some are
 * typed, their own autosave takes in what is stored: it tells of lines that both have changed.
 */
const hasNewerNotes = (live: LiveVisit, { updatedAt }: VisitDetail) =>
  !hasUnsavedNotes(live) && !(Date.parse(updatedAt) < Date.parse(live.saved.updatedAt))

/** Takes in what another window or device has saved of the same visit. Nothing that is known here gets lost. */
export function withStored(live: LiveVisit, visit: VisitDetail, now: number) {
  const hasNotes = hasNewerNotes(live, visit)
  const own = recordingOf(live, now)
  const { joined, saved } = joinRecordings(storedRecording(visit), { ...own, saved: live.saved })
  return {
    patientName: formatPatientName(visit.patient),
    ...joined,
    duration: live.duration + joined.duration - own.duration,
    ...(hasNotes && withStoredNotes(live, personalNotesToText(visit.personalNotes ?? ''), now)),
    saved: { ...saved, updatedAt: hasNotes ? visit.updatedAt : live.saved.updatedAt },
  }
}

/** Takes in what the page before a reload had not saved. */
function withKept(live: LiveVisit, kept: KeptWords): Partial<LiveVisit> {
  if (live.visitId !== kept.visitId || !isLiveVisitStatus(live.visitStatus)) return {}
  const { joined, saved } = joinRecordings(live, kept)
  const withNews = <Part extends keyof Recording>(part: Part) =>
    joined[part] === saved[part] ? live[part] : joined[part]
  const recording: Recording = {
    transcript: withNews('transcript'),
    duration: withNews('duration'),
    recordingInterruptions: withNews('recordingInterruptions'),
  }
  return { ...recording, ...kept.notes }
}

export const otherWindowSteps = <Taken>(take: TakeStep<Taken>) => ({
  /** Another window or device may have saved more of the visit. */
  takeStored: (visit: VisitDetail) =>
    take((live, now) =>
      live.visitId === visit.id && isLiveVisitStatus(visit.status) ? withStored(live, visit, now) : {},
    ),
  restoreKeptWords: (kept: KeptWords) => take((live) => withKept(live, kept)),
})
