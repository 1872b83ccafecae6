import { NO_ANSWER, type Answer } from './answer'

/** An attachment that was also saved to the patient. */
export interface SavedFile {
  /** The id of the file's upload. */
  id: string
  name: string
}

/** One message of the clinician and the answer to it, while the answer is being written. */
export interface ChatTurn {
  /** Empty when nobody wrote one: after files were read, after a connection was made. */
  content: string
  attachmentNames: readonly string[]
  savedFiles: readonly SavedFile[]
  /** Milliseconds since the epoch. */
  sentAt: number | null
  isDeep: boolean
  isEvidence: boolean
  /** Begun by the assistant itself, or found running after a reload. */
  isFollowUp: boolean

  /** As far as it has come. */
  answer: Answer
}

export const createEmptyTurn = (
  content: string,
  attachmentNames: readonly string[] = [],
  savedFiles: readonly SavedFile[] = [],
): ChatTurn => ({
  content,
  attachmentNames,
  savedFiles,
  sentAt: null,
  isDeep: false,
  isEvidence: false,
  isFollowUp: false,
  answer: NO_ANSWER,
})
