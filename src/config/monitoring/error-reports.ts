import type { SeverityLevel } from '@sentry/react'
import { ZodError } from 'zod'
import { isApiClientError, statusOf } from '../backend/api'
import { captureException, captureMessage } from './'
import type { EXTRA, TAGS } from './reports'

/**
 * Everything that reaches error reporting on purpose. Each function sends one well-known kind of failure; what
 * is not here is handled on screen.
 */

/** Codes that a clinician can read to the support. */
export const ERROR_CODE = {
  REPEATED_AUTOSAVE_FAILURE: 'ERR-101',
  TRANSCRIPTION_UNAVAILABLE: 'ERR-103',
  NOTE_SAVE_UNREACHABLE: 'ERR-104',
  TRANSCRIPTION_FAILED: 'ERR-105',
  RECORDING_EXPIRED: 'ERR-106',
} as const

/** Nothing else would leave the page. */
type Tags = Partial<Record<keyof typeof TAGS, string>>
type Extra = Partial<Record<keyof typeof EXTRA, unknown>>

/** Server faults, and submitted data that the backend refused as malformed. */
export function reportServerFailure(error: unknown) {
  const status = statusOf(error)
  if (status === undefined || (status < 500 && status !== 422)) return
  report(error, 'error', httpStatusTag(error))
}

export function reportRepeatedAutosaveFailure(error: unknown, failureCount: number) {
  const tags = { error_code: ERROR_CODE.REPEATED_AUTOSAVE_FAILURE, ...httpStatusTag(error) }
  report(error, 'error', tags, { failure_count: failureCount })
}

/** Recorded audio that the backend does not take. */
export function reportAudioRefused(error: unknown) {
  report(error, 'error', { audio_stage: 'upload', ...httpStatusTag(error) })
}

export function reportNoteSaveUnreachable(error: unknown) {
  report(error, 'warning', { error_code: ERROR_CODE.NOTE_SAVE_UNREACHABLE })
}

export function reportTokenRefreshFailure(error: unknown) {
  report(error, 'warning', { transcription_stage: 'token_refresh', ...httpStatusTag(error) })
}

export function reportDesktopTokenPersistFailure(error: unknown) {
  report(error, 'warning', { auth_stage: 'desktop_token_persist' })
}

/** A part of the sign-out that failed while the rest went on. */
export function reportSignOutFailure(error: unknown) {
  report(error, 'warning', { auth_stage: 'sign_out' })
}

export function reportInvalidChatStreamFrame(event: string | null, issues: readonly string[]) {
  reportMessage('Invalid chat stream frame', 'warning', { stream_event: event ?? 'token' }, { issues })
}

export function reportDictateCleanupFailure(error: unknown) {
  reportMessage('Dictate cleanup failed', 'warning', failureKindTags(error))
}

export function reportDictateDictionaryFailure(error: unknown) {
  reportMessage('Dictate dictionary failed to load', 'warning', failureKindTags(error))
}

export function reportDesktopUpdateFailure(failure: {
  kind: string
  reason: string
  canMoveToApplications: boolean
}) {
  reportMessage('Desktop update failed', 'error', {
    update_failure_kind: failure.kind,
    update_failure_reason: failure.reason,
    outside_applications_folder: String(failure.canMoveToApplications),
  })
}

/** Desktop update failures that this page has already reported. */
export const reportedUpdateFailures = new Set<string>()

export function reportMoveToApplicationsFailure(isUpdateRequired: boolean) {
  reportMessage('Move to Applications failed', 'warning', { is_update_required: String(isUpdateRequired) })
}

/** Says in two tags at most what became of a request. */
function failureKindTags(error: unknown): Tags {
  if (error instanceof ZodError) return { failure_kind: 'schema_mismatch' }
  if (!isApiClientError(error)) return { failure_kind: 'unknown' }
  if (error.code === 'ECONNABORTED' || error.code === 'ETIMEDOUT') return { failure_kind: 'timeout' }
  if (!error.response) return { failure_kind: 'network' }
  return { failure_kind: 'http', ...httpStatusTag(error) }
}

function httpStatusTag(error: unknown): Tags {
  const status = statusOf(error)
  return status === undefined ? {} : { http_status: String(status) }
}

function report(error: unknown, level: SeverityLevel, tags: Tags, extra?: Extra) {
  captureException(error, { level, tags, extra })
}

function reportMessage(message: string, level: SeverityLevel, tags: Tags, extra?: Extra) {
  captureMessage(message, { level, tags, extra })
}
