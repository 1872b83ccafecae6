import type { ChatMessage, ChatTurn } from '@/services/assistant'

/** What was sent last, until it is stored. */
type PendingQuestion = Pick<ChatMessage, 'attachments' | 'content' | 'handoff'> & { role: 'user' }

/** The answer to what was sent last, while it is being written. */
export interface PendingAnswer {
  role: 'assistant'
  turn: ChatTurn
  isStopping: boolean
}

export type ThreadMessage = ChatMessage | PendingQuestion | PendingAnswer

export const isPendingAnswer = (message: ThreadMessage | undefined): message is PendingAnswer =>
  message !== undefined && 'turn' in message

/** Question and answer stand where their stored messages will, which then replace them without being drawn anew. */
export function pendingMessages(turn: ChatTurn | null, isStopping: boolean): ThreadMessage[] {
  if (!turn) return []
  const answer: PendingAnswer = { role: 'assistant', turn, isStopping }
  if (turn.isFollowUp) return [answer]
  const attachments = turn.attachmentNames.map((name) => ({ name }))
  return [{ role: 'user', content: turn.content, attachments, handoff: null }, answer]
}
