import type { ChatFile } from '../messages/chat-message'
import type { Plan } from '../messages/plan'
import type { RunEntry } from '../messages/run-steps'
import type { MessageSources } from '../messages/sources'
import type { SuggestedAction } from '../messages/suggested-action'
import type { UiBlockEntry } from '../messages/ui-block'
import type { ContextItem } from '../stream/events'

/** An attachment that was also saved to the patient. */
export interface SavedFile {
  /** Of its upload. */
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

  timeline: readonly RunEntry[]
  /** The answer so far: what is being written after the last step. */
  reply: string
  plan: Plan | null
  sources: MessageSources | null
  /** What the assistant took from the library by itself. */
  library: readonly ContextItem[]
  suggestedActions: readonly SuggestedAction[]
  ui: readonly UiBlockEntry[]
  files: readonly ChatFile[]
  stats: RunStats | null
  ending: { code: string } | null
}

export interface RunStats {
  elapsedMs: number | null
  stepsCount: number | null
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
  timeline: [],
  reply: '',
  plan: null,
  sources: null,
  library: [],
  suggestedActions: [],
  ui: [],
  files: [],
  stats: null,
  ending: null,
})
