import { postEventStream } from '@/config/backend/event-stream'
import type { TranscriptEntry, VisitType } from '@/services/visits'
import { NoteGenerationError, noteStreamHttpErrorFromBody, toNoteStreamError } from './failures'
import { readNoteGenerationStream, type NoteStreamReader } from './note-generation-stream'

export interface NoteRequest {
  visitId: number
  visitType: VisitType | null
  /** Left out when the backend made the transcript. */
  transcript?: Pick<TranscriptEntry, 'speaker' | 'text' | 'timestamp'>[]
  /** In place of a template. */
  tailored?: true
  noteTemplateId?: number
}

interface NoteStreamHandlers extends NoteStreamReader {
  /** The request was accepted. */
  onOpen: () => void
}

/** Has the backend write a note and passes on what it says. Done only when the stream ended as it should. */
export async function streamVisitNote(
  { visitId, ...request }: NoteRequest,
  { onOpen, onToken, onPersisted, onError }: NoteStreamHandlers,
  signal: AbortSignal,
): Promise<void> {
  const answer = await postEventStream(`/visits/${visitId}/notes/stream`, request, signal).catch(rethrow)
  if (!answer.ok) throw noteStreamHttpErrorFromBody(answer.status, await answer.text().catch(rethrow))
  onOpen()

  let isSettled = false
  const reader: NoteStreamReader = {
    onToken,
    onPersisted: (noteId) => {
      isSettled = true
      onPersisted?.(noteId)
    },
    onError: (message, code) => {
      isSettled = true
      onError?.(message, code)
    },
  }
  const isClosed = await readNoteGenerationStream(answer, reader).catch((error: unknown) => {
    if (isSettled) return true // what was lost after the final word does not matter
    return rethrow(error)
  })
  if (!isClosed && !isSettled) throw new NoteGenerationError('incomplete_stream')
}

const rethrow = (error: unknown): never => {
  throw toNoteStreamError(error)
}
