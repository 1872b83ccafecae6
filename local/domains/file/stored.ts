/** A file saved on a patient. It keeps the id of the upload that it came from; storage holds its bytes. */
export type StoredPatientFile = {
  id: string
  patient_id: number
  name: string
  mime_type: string
  size_bytes: number
  page_estimate: number | null
  uploaded_at: string
  uploaded_by_id: number | null
  source_chat: { id: number; title: string | null } | null
  state: 'processing' | 'ready' | 'failed' | 'unknown'
  failure: { reason: string; stage: string } | null

  /** Hidden. Null as long as the reading is held back. */
  reading_since: string | null
  page_ms: number
  tries: number
}

/** A file that the assistant wrote, or somebody attached, in a chat about a patient. */
type StoredChatFile = {
  id: string
  user_id: number
  patient_id: number
  name: string | null
  mime_type: string | null
  size: number | null
  chat_id: number
  chat_title: string | null
  created_at: string
}

declare module '../../core/world/world.ts' {
  interface Collections {
    patient_files: StoredPatientFile
    patient_chat_files: StoredChatFile
  }
}
