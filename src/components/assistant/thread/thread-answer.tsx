import { replaceEqualDeep } from '@tanstack/react-query'
import { useState } from 'react'
import { answerOfMessage, type ChatMessage, type ChatTurn } from '@/services/assistant'
import type { AnswerMode } from '../run/streaming-status'
import { AssistantMessage } from './assistant-message'
import { isPendingAnswer, type PendingAnswer } from './thread-message'

type AnswerMessage = ChatMessage | PendingAnswer

interface ThreadAnswerProps {
  message: AnswerMessage
  chatId: number | null
  isLatest: boolean
  onContinue?: () => void
  onRetry?: () => void
}

export const ThreadAnswer = ({ message, ...props }: ThreadAnswerProps) => (
  <AssistantMessage answer={useAnswer(message)} writing={writingOf(message)} {...props} />
)

const answerOf = (message: AnswerMessage) =>
  isPendingAnswer(message) ? message.turn.answer : answerOfMessage(message)

/** The stored answer repeats what was written: whatever is equal stays the same, so that none of it is drawn again. */
function useAnswer(message: AnswerMessage) {
  const [shown, setShown] = useState(() => ({ message, answer: answerOf(message) }))
  if (shown.message === message) return shown.answer
  const answer = replaceEqualDeep(shown.answer, answerOf(message))
  setShown({ message, answer })
  return answer
}

function writingOf(message: AnswerMessage) {
  if (!isPendingAnswer(message)) return undefined
  const { isStopping, turn } = message
  return { isStopping, mode: modeOf(turn), waitingSince: turn.sentAt }
}

function modeOf({ isDeep, isEvidence }: ChatTurn): AnswerMode {
  if (isDeep) return 'deep'
  return isEvidence ? 'evidence' : 'quick'
}
