import { z } from 'zod'
import { readFrames, type EventFrame } from '@/config/backend/event-frames'
import { parseJson } from '@/utils/storage/parse-json'

/** What a note says while the backend writes it. Tokens may still come after an error. */
export interface NoteStreamReader {
  onToken: (token: string) => void
  /** The backend has saved the finished note. */
  onPersisted?: (noteId: number) => void
  onError?: (message: string, code?: string) => void
}

const tokenSchema = z.object({ token: z.string() })
const persistedSchema = z.object({ noteId: z.number() })
const errorSchema = z.object({ message: z.string(), code: z.string().optional() })

/** Whether the stream was closed as it should be. Frames that cannot be read are passed over. */
export async function readNoteGenerationStream(answer: Response, reader: NoteStreamReader): Promise<boolean> {
  if (!answer.ok) throw new Error(`SSE request failed (${answer.status})`)
  if (!answer.body) throw new Error('Response body is null')
  return readFrames(answer.body, (frame) => tell(reader, frame))
}

function tell(reader: NoteStreamReader, { event, data }: EventFrame) {
  const content = parseJson(data)
  if (event === 'error') {
    const { message, code } = errorSchema.safeParse(content).data ?? { message: 'Unknown streaming error' }
    reader.onError?.(message, code)
  } else if (event === 'persisted') {
    const note = persistedSchema.safeParse(content)
    if (note.success) reader.onPersisted?.(note.data.noteId)
  } else {
    const piece = tokenSchema.safeParse(content)
    if (piece.success) reader.onToken(piece.data.token)
  }
}
