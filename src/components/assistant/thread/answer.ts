import {
  FINISH_REASON,
  messageEnding,
  runViewOfMessage,
  runViewOfTurn,
  turnEndingOf,
  type ChatFile,
  type ChatMessage,
  type ChatTurn,
  type MessageSources,
  type RunView,
  type SuggestedAction,
  type TurnEnding,
  type UiBlockEntry,
} from '@/services/assistant'

/** An answer, whether it is stored or still being written. */
export interface Answer {
  /** Null until it is stored. */
  id: number | null
  content: string
  createdAt: string | null
  feedback: ChatMessage['feedback']
  files: readonly ChatFile[]
  ending: TurnEnding | null
  /** The assistant reached its limit. */
  isBounded: boolean
  run: RunView | null
  sources: MessageSources | null
  blocks: readonly UiBlockEntry[]
  suggestedActions: readonly SuggestedAction[]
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

export const answerOfTurn = (turn: ChatTurn): Answer => ({
  id: null,
  content: turn.reply,
  createdAt: null,
  feedback: null,
  files: turn.files,
  ending: turn.ending && turnEndingOf(turn.ending.code),
  isBounded: false,
  run: turn.timeline.length > 0 || turn.plan ? runViewOfTurn(turn) : null,
  sources: turn.sources,
  blocks: turn.ui,
  suggestedActions: turn.suggestedActions,
})
