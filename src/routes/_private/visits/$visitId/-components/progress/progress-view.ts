/*
 * Turns the stored status of a transcription into what the progress card shows. viewProgress looks
 * the status up in a fixed table, except for an uploaded file that has stopped arriving, which the
 * status alone can't tell. Nothing is remembered here: the caller says whether this page is
 * sending the file, and what time it is.
 */
import type { PlanItemStatus } from '@/components/kit/status/plan-card'
import {
  AUDIO_PART_STATUS,
  isUploadedVisit,
  TRANSCRIPTION_STATUS,
  isPlannedVisitStatus,
  type VisitDetail,
} from '@/services/visits/records'

export type ProgressStage = 'upload' | 'transcribe' | 'writeNote' | 'failed' | 'uploadStopped'

export interface ProgressView {
  stage: ProgressStage
  /** Upload, transcribe, write the note. */
  steps: readonly [PlanItemStatus, PlanItemStatus, PlanItemStatus]
  /** The backend has the next word. */
  isWaiting: boolean
}

const UPLOAD: ProgressView = {
  stage: 'upload',
  steps: ['in_progress', 'pending', 'pending'],
  isWaiting: true,
}

/**
 * As a Record over the status type, this doesn't compile until a newly added status has a view.
 */
const VIEWS: Record<VisitDetail['transcriptionStatus'], ProgressView> = {
  [TRANSCRIPTION_STATUS.None]: UPLOAD,
  [TRANSCRIPTION_STATUS.Uploading]: UPLOAD,
  [TRANSCRIPTION_STATUS.Processing]: {
    stage: 'transcribe',
    steps: ['completed', 'in_progress', 'pending'],
    isWaiting: true,
  },
  [TRANSCRIPTION_STATUS.Ready]: {
    stage: 'writeNote',
    steps: ['completed', 'completed', 'in_progress'],
    isWaiting: false,
  },
  [TRANSCRIPTION_STATUS.Failed]: {
    stage: 'failed',
    steps: ['completed', 'failed', 'pending'],
    isWaiting: false,
  },
}

const UPLOAD_STOPPED: ProgressView = {
  stage: 'uploadStopped',
  steps: ['failed', 'pending', 'pending'],
  isWaiting: false,
}

type ProgressFacts = Pick<
  VisitDetail,
  'transcriptionPipeline' | 'transcriptionStatus' | 'status' | 'audioParts'
>

/** How far the backend is with a visit that it transcribes. */
export const viewProgress = (visit: ProgressFacts, isSendingHere = false) =>
  isUploadedVisit(visit) && !isSendingHere && hasUploadStopped(visit)
    ? UPLOAD_STOPPED
    : VIEWS[visit.transcriptionStatus]

function hasUploadStopped(visit: ProgressFacts) {
  // Asked only when this page isn't sending the file, so an upload still marked as running counts
  // as stopped.
  if (visit.transcriptionStatus === TRANSCRIPTION_STATUS.Uploading) return true
  // A failure is put down to the upload if the visit is still planned or its newest part never got
  // past uploading. With part 1 finished and part 2 uploading, part 2 decides.
  return (
    visit.transcriptionStatus === TRANSCRIPTION_STATUS.Failed &&
    (isPlannedVisitStatus(visit.status) || newestAudioPart(visit)?.status === AUDIO_PART_STATUS.Uploading)
  )
}

/**
 * Goes by number, not by position in the list. Undefined if there are no parts or all of them were
 * discarded.
 */
const newestAudioPart = ({ audioParts = [] }: Pick<VisitDetail, 'audioParts'>) =>
  audioParts
    .filter(({ status }) => status !== AUDIO_PART_STATUS.Discarded)
    .toSorted((one, other) => one.number - other.number)
    .at(-1)

const RECORDING_KEPT_MS = 24 * 60 * 60 * 1_000

/** Of a file that was uploaded; how long a recording is kept only the backend knows. */
export function isUploadExpired(visit: ProgressFacts, now: number) {
  const part = isUploadedVisit(visit) ? newestAudioPart(visit) : undefined
  // Without a part, or with a date that can't be parsed, the answer is false: a comparison with
  // NaN doesn't hold.
  return part !== undefined && now - Date.parse(part.createdAt) > RECORDING_KEPT_MS
}
