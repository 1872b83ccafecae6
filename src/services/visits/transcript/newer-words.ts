import { INTERRUPTION_REASON, type RecordingInterruption } from '../recording/interruptions'
import type { VisitDetail } from '../visit-detail'

type Transcribed = Pick<
  VisitDetail,
  'endDate' | 'notes' | 'recordingInterruptions' | 'transcriptAppendedAt' | 'transcription'
>

/** They may be written down while the note is, by a device whose clock is behind. */
const WRITTEN_DOWN_WITHIN_MS = 300_000

/** Whether words came when all notes of a session were written: they were said since, or written down only then. */
export const hasNewerWords = (visit: Transcribed) =>
  visit.notes.length > 0 && visit.notes.every(({ createdAt }) => hasWordsSince(visit, Date.parse(createdAt)))

function hasWordsSince({ transcriptAppendedAt, endDate, ...visit }: Transcribed, time: number) {
  const isSince = (other: string | null, withinMs = 0) =>
    other !== null && Date.parse(other) > time - withinMs
  if (transcriptAppendedAt !== null) return isSince(transcriptAppendedAt)
  const isLate = ({ reason, startedAt, resumedAt }: RecordingInterruption) =>
    reason === INTERRUPTION_REASON.CONNECTION_LOST &&
    startedAt === resumedAt &&
    isSince(resumedAt, WRITTEN_DOWN_WITHIN_MS)
  // A device may have another time than the backend, but only a session that went on has ended since.
  return (
    isSince(endDate) &&
    (visit.transcription.some(({ timestamp }) => timestamp * 1_000 > time) ||
      (visit.recordingInterruptions ?? []).some(isLate))
  )
}
