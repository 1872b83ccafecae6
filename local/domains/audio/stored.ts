/** One resumable upload of a visit's audio: a stretch of its recording, or one whole file. */
export type StoredAudioPart = {
  id: number
  visit_id: number
  number: number
  status: 'uploading' | 'finished' | 'discarded'
  created_at: string

  /** Hidden. The client repeats its own id when it asks for the same upload again. */
  client_id: string
  /** When the client last said that it grows. */
  announced_at: number
  upload_id: string
}

declare module '../../core/world/world.ts' {
  interface Collections {
    audio_parts: StoredAudioPart
  }
}

export function toAudioPart({ id, number, status, created_at }: StoredAudioPart) {
  return { id, number, status, created_at }
}
