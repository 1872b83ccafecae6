import type { VisitDetail } from '../visit-detail'

type Transcribed = Pick<VisitDetail, 'endDate' | 'notes' | 'transcriptAppendedAt' | 'transcription'>

/**
 * Whether words came when all notes of a session were written. Those written down late were said before: only a device
 * that knows how many lines there were without them can tell.
 */
export const hasNewerWords = (visit: Transcribed, linesBefore = Infinity) =>
  visit.notes.length > 0 &&
  visit.notes.every(({ createdAt }) => hasWordsSince(visit, Date.parse(createdAt), linesBefore))

function hasWordsSince(
  { transcriptAppendedAt, endDate, transcription }: Transcribed,
  time: number,
  linesBefore: number,
) {
  const isSince = (other: string | null) => other !== null && Date.parse(other) > time
  if (transcriptAppendedAt !== null) return isSince(transcriptAppendedAt)
  // A device may have another time than the backend, but only a session that went on has ended since.
  return (
    isSince(endDate) &&
    (transcription.length > linesBefore || transcription.some(({ timestamp }) => timestamp * 1_000 > time))
  )
}
