import { z } from 'zod'
import { isApiClientError } from '@/config/backend/api'
import { toCamelCaseKeys } from '@/config/backend/key-case'

/** Why the backend wrote no note, as far as it or the connection says so. */

const GENERATION_FAILED = 'Note generation failed'

const NOTE_GENERATION_IN_PROGRESS_CODE = 'note_generation_in_progress'

const refusalSchema = z.object({
  error: z.object({
    code: z.string().nullish(),
    message: z.string().nullish(),
    fields: z.record(z.string(), z.array(z.string())).nullish(),
  }),
})
type Refusal = z.infer<typeof refusalSchema>['error']

/** The request was refused before any text came. */
class NoteStreamHttpError extends Error {
  override name = 'NoteStreamHttpError'
  readonly status: number
  readonly code?: string
  readonly fields?: Record<string, string[]>

  constructor(status: number, { code, message, fields }: Refusal = {}) {
    super(message ?? GENERATION_FAILED)
    this.status = status
    this.code = code ?? undefined
    this.fields = fields ?? undefined
  }
}

class NoteStreamConnectionError extends Error {
  override name = 'NoteStreamConnectionError'

  constructor(options?: ErrorOptions) {
    super('Note generation connection lost', options)
  }
}

/** The writing itself failed, or ended without a word on how. */
export class NoteGenerationError extends Error {
  override name = 'NoteGenerationError'
  readonly code: string

  constructor(code: string, message = GENERATION_FAILED) {
    super(message)
    this.code = code
  }
}

export function noteStreamHttpErrorFromBody(status: number, text: string): NoteStreamHttpError {
  try {
    return new NoteStreamHttpError(status, refusalSchema.parse(toCamelCaseKeys(JSON.parse(text))).error)
  } catch {
    return new NoteStreamHttpError(status)
  }
}

/** `fetch` says with a TypeError that no answer came. */
export function toNoteStreamError(error: unknown): Error {
  if (error instanceof TypeError || (isApiClientError(error) && !error.response)) {
    return new NoteStreamConnectionError({ cause: error })
  }
  return error instanceof Error ? error : new Error(GENERATION_FAILED)
}

const isRefusedWith = (error: unknown, status: number, ...codes: string[]) =>
  error instanceof NoteStreamHttpError &&
  error.status === status &&
  (codes.length === 0 || codes.includes(error.code ?? ''))

export const isNoteGenerationInProgress = (error: unknown) =>
  error instanceof NoteStreamHttpError && error.code === NOTE_GENERATION_IN_PROGRESS_CODE

export const isStoredTranscriptEmpty = (error: unknown) =>
  isRefusedWith(error, 409, 'stored_transcript_empty')

export const isTranscriptNotReadyForNote = (error: unknown) =>
  isRefusedWith(error, 409, 'transcript_not_ready_for_note', 'transcription_failed')

export const isNoteConflict = (error: unknown) => isRefusedWith(error, 409)

/** The template is gone, or the visit. */
export const isNoteRefusedAsNotFound = (error: unknown) => isRefusedWith(error, 404)

export const isTranscriptValidationError = (error: unknown) =>
  error instanceof NoteStreamHttpError && error.status === 422 && error.fields?.transcript !== undefined

/** Each names a text under `visitNote.generationError`. */
export type NoteGenerationErrorKind =
  | 'connectionLost'
  | 'timeout'
  | 'interrupted'
  | 'aiUnavailable'
  | 'transcriptTooLong'
  | 'unreadableResponse'
  | 'serverError'

const KIND_OF_CODE: Record<string, NoteGenerationErrorKind | undefined> = {
  incomplete_stream: 'interrupted',
  llm_unavailable: 'aiUnavailable',
  malformed_output: 'unreadableResponse',
  persistence_failed: 'serverError',
  stream_server_error: 'serverError',
  timeout: 'timeout',
  transcript_too_long: 'transcriptTooLong',
  unexpected: 'serverError',
}

export function noteGenerationErrorKind(error: unknown): NoteGenerationErrorKind | undefined {
  if (error instanceof NoteStreamConnectionError) return 'connectionLost'
  if (error instanceof NoteGenerationError) return KIND_OF_CODE[error.code]
  if (!(error instanceof NoteStreamHttpError) || error.status < 500) return undefined
  return error.status === 504 ? 'timeout' : 'serverError'
}

/** The backend may have finished and stored the note although the stream broke. */
export const mayNoteStillArrive = (kind: NoteGenerationErrorKind | undefined) =>
  kind === 'connectionLost' || kind === 'interrupted' || kind === 'timeout'

/** For analytics. */
export function noteGenerationErrorCode(error: unknown): string {
  if (error instanceof NoteStreamHttpError) return error.code ?? String(error.status)
  if (error instanceof NoteStreamConnectionError) return 'connection_lost'
  return error instanceof NoteGenerationError ? error.code : 'unknown'
}
