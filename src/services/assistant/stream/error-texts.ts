/*
 * Turns an error code into the sentence that the user reads, either for a refused message or for
 * an answer that broke off. Both functions look in the same map, but differ in the cases they
 * settle first and in the general text for a code that is not in it.
 */
import { formatCount, t, type TextKey } from '@/i18n'
import { UPLOAD_ERROR_CODE, uploadErrorMessage } from '@/services/file-upload'
import { MESSAGE_MAX_LENGTH } from '../messages/chat-message'
import { CHAT_ERROR_CODE, type ChatError } from './chat-errors'

/**
 * Keyed by string, so that a code the app does not know can be looked up too. The code
 * messageTooLong is absent because its text needs the limit filled in; endingText therefore gives
 * it the general text.
 */
const TEXT_BY_CODE = new Map<string, TextKey>([
  [CHAT_ERROR_CODE.contextTooLong, 'chat.ending.contextTooLong'],
  [CHAT_ERROR_CODE.modelUnavailable, 'chat.ending.modelUnavailable'],
  [CHAT_ERROR_CODE.payloadTooLarge, 'chat.payloadTooLarge'],
  [CHAT_ERROR_CODE.rateLimited, 'chat.rateLimited'],
  [CHAT_ERROR_CODE.requestInvalid, 'chat.requestInvalid'],
  [CHAT_ERROR_CODE.runLimitReached, 'chat.ending.runLimitReached'],
  [CHAT_ERROR_CODE.runTimeout, 'chat.ending.runTimeout'],
  [CHAT_ERROR_CODE.spendCapReached, 'chat.ending.spendCapReached'],
  [CHAT_ERROR_CODE.tooManyConcurrentChats, 'chat.tooManyConcurrentChats'],
  [CHAT_ERROR_CODE.turnInProgress, 'chat.turnInProgress'],
])

/**
 * A function, so the text is looked up at each call and not once at import.
 */
export const messageTooLongText = () =>
  t('chat.messageLength.tooLong', { max: formatCount(MESSAGE_MAX_LENGTH) })

/** For the line under the composer, about the last message that was sent. */
export function chatErrorText(error: Pick<ChatError, 'code'> | null): string | null {
  if (!error) return null
  const code = error.code ?? ''
  if (code === CHAT_ERROR_CODE.messageTooLong) return messageTooLongText()
  // The search returns the code with its narrower type, which uploadErrorMessage can take without
  // a cast. It runs before the map, so an upload code gets its upload text.
  const uploadCode = Object.values(UPLOAD_ERROR_CODE).find((known) => known === code)
  if (uploadCode) return uploadErrorMessage({ code: uploadCode })
  return t(TEXT_BY_CODE.get(code) ?? 'chat.error')
}

/** For the notice below an answer that did not finish. */
export const endingText = (code: string, hasPartialText: boolean): string =>
  code === CHAT_ERROR_CODE.modelUnavailable && hasPartialText
    ? t('chat.ending.modelUnavailableNote')
    : t(TEXT_BY_CODE.get(code) ?? 'chat.ending.failed')
