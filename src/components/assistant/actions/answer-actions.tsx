import type { Answer } from '@/services/assistant'
import { AnswerFeedback } from './answer-feedback'
import { MessageActions } from './message-actions'

interface AnswerActionsProps {
  answer: Answer
  /** Null for a chat that is yet to be made. */
  chatId: number | null
  copyText: string
  isCutShort: boolean
  isLatest: boolean
}

/** What can be done with a finished answer. One that is whole and stored can also be rated. */
export function AnswerActions({ answer, chatId, copyText, isCutShort, isLatest }: AnswerActionsProps) {
  const { id, createdAt, feedback } = answer
  if (isCutShort || chatId === null || id === null) {
    return <MessageActions copyText={copyText} createdAt={createdAt} isPinned={isLatest} />
  }
  return (
    <AnswerFeedback
      chatId={chatId}
      messageId={id}
      copyText={copyText}
      createdAt={createdAt}
      feedback={feedback}
      isLatest={isLatest}
    />
  )
}
