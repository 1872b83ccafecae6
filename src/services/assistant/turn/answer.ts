import { FINISH_REASON } from '../messages/chat-message'
import type { ChatFile, ChatMessage } from '../messages/chat-message'
import type { MessageSources } from '../messages/sources'
import type { SuggestedAction } from '../messages/suggested-action'
import type { UiBlockEntry } from '../messages/ui-block'
import { messageEnding, runViewOfMessage, type RunView, type TurnEnding } from './run-view'

/** What the assistant says, whether it is stored or still being written. */
export interface Answer {
  /** Null until it is stored. */
  id: number | null
  /** While it is being written: what follows the last step. */
  content: string
  createdAt: string | null
  feedback: ChatMessage['feedback']
  files: readonly ChatFile[]
  ending: TurnEnding | null
  /** The assistant reached its limit. */
  isBounded: boolean
  /** Null when nothing was done and planned. */
  run: RunView | null
  sources: MessageSources | null
  blocks: readonly UiBlockEntry[]
  suggestedActions: readonly SuggestedAction[]
}

export const NO_ANSWER: Answer = {
  id: null,
  content: '',
  createdAt: null,
  feedback: null,
  files: [],
  ending: null,
  isBounded: false,
  run: null,
  sources: null,
  blocks: [],
  suggestedActions: [],
}

export const answerOfMessage = (message: ChatMessage): Answer => ({
  id: message.id,
  content: message.content,
  createdAt: message.createdAt,
  feedback: message.feedback,
  files: message.files,
  ending: messageEnding(message),
  isBounded: message.finishReason === FINISH_REASON.bounded,
  run: runViewOfMessage(message),
  sources: message.sources,
  blocks: message.ui,
  suggestedActions: message.suggestedActions,
})
