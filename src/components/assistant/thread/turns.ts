import { isEmptyUserMessage, messageEnding, FINISH_REASON, type ChatMessage } from '@/services/assistant'

/** What the last answer's button asks for. */
export type RetryRequest = { kind: 'continue' } | { kind: 'follow_up' } | { kind: 'message'; text: string }

/** A message of the clinician with the answers to it. A chat may begin with an answer. */
export function groupTurns<Message extends Pick<ChatMessage, 'role'>>(
  messages: readonly Message[],
): Message[][] {
  const turns: Message[][] = []
  for (const message of messages) {
    const turn = turns.at(-1)
    if (message.role === 'user' || !turn) turns.push([message])
    else turn.push(message)
  }
  return turns
}

export function canContinue(last: ChatMessage | undefined): boolean {
  if (last?.role !== 'assistant' || !last.content.trim()) return false
  return last.finishReason === FINISH_REASON.bounded || messageEnding(last)?.kind === 'stopped'
}

/** Null where there is nothing to send again: a message of files alone would go out empty. */
export function retryRequestOf(messages: readonly ChatMessage[]): RetryRequest | null {
  const [previous, last] = messages.length > 1 ? messages.slice(-2) : [undefined, messages[0]]
  if (last?.role !== 'assistant') return null
  if (previous?.role === 'assistant') return { kind: 'follow_up' }
  const isLost = !previous || isEmptyUserMessage(previous) || !previous.content.trim()
  return isLost ? null : { kind: 'message', text: previous.content }
}
