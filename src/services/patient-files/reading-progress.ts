import {
  CHAT_POLL_INTERVAL_MS,
  FILES_READ_FAST_POLL_MS,
  PATIENT_FILE_STATE,
  type PatientFileFailure,
  type PatientFileStatus,
} from './records'

const LASTING_FAILURES = new Set(['corrupt', 'empty', 'encrypted'])

/** Whether another try may read the file. */
export const isRetryableFileFailure = (failure: PatientFileFailure | null) =>
  failure === null || !LASTING_FAILURES.has(failure.reason)

export const hasPageTotal = <Status extends Pick<PatientFileStatus, 'pagesTotal'>>(
  status: Status,
): status is Status & { pagesTotal: number } => status.pagesTotal !== null && status.pagesTotal > 0

/** False once all pages are read, though the backend may still work on the file for some time. */
export const isStillRead = (status: PatientFileStatus) =>
  status.state === PATIENT_FILE_STATE.Processing &&
  !(hasPageTotal(status) && (status.pagesRead ?? 0) >= status.pagesTotal)

export const isBeingRead = ({ state }: Pick<PatientFileStatus, 'state'>) =>
  state === PATIENT_FILE_STATE.Processing || state === PATIENT_FILE_STATE.Unknown

export function withStatuses<File extends PatientFileStatus>(
  files: readonly File[],
  statuses: readonly PatientFileStatus[],
): File[] {
  const byId = new Map(statuses.map((status) => [status.id, status]))
  return files.map((file) => ({ ...file, ...byId.get(file.id) }))
}

/** When to ask again; false when nothing is left to wait for. */
export function nextStatusPoll(files: readonly Pick<PatientFileStatus, 'state'>[], elapsedMs: number) {
  const isAny = (wanted: string) => files.some(({ state }) => state === wanted)
  if (isAny(PATIENT_FILE_STATE.Processing) && elapsedMs < FILES_READ_FAST_POLL_MS) {
    return CHAT_POLL_INTERVAL_MS.fast
  }
  return files.some(isBeingRead) && CHAT_POLL_INTERVAL_MS.slow
}
