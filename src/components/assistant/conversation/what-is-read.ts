import type { useChat, useOngoingTurn } from '@/services/assistant'
import { isClosedPatientError, isPatientForbiddenError } from '@/services/patients'

interface Read {
  chat: Pick<ReturnType<typeof useChat>, 'data' | 'error'>
  pendingTurn: ReturnType<typeof useOngoingTurn>['pendingTurn']
  patientError: Error | null
  /** The chat of a first message is made while it is written: nobody waits for what can only be empty. */
  isUntouched: boolean
}

/** What a chat has to read, or why there is nothing. */
export function whatIsRead({ chat, pendingTurn, patientError, isUntouched }: Read) {
  const messages = chat.data?.messages ?? []
  const hasThread = pendingTurn !== null || messages.length > 0
  const isUnread = !hasThread && !isUntouched && !chat.data
  const isEmpty = !hasThread && !isUnread
  // What was said of a patient who is gone can still be read.
  const isClosed = isEmpty ? isClosedPatientError : isPatientForbiddenError
  const closedPatient = isClosed(patientError) ? patientError : null
  return {
    messages,
    /** Nothing was said yet. */
    isEmpty,
    isLoading: isUnread && !chat.error,
    /** Why nothing can be read or written here. */
    loadError: closedPatient ?? (isUnread ? chat.error : null),
    isPatientClosed: closedPatient !== null || isPatientForbiddenError(chat.error),
  }
}
