import { camelizeKeysExcept } from '@/config/backend/key-case'

/** Their keys are data: the columns of a table, the fields of a preview. */
const KEPT_AS_SENT = ['block', 'input_preview', 'result_preview']

/** What the backend writes about chats, stored or as a stream. */
export const readChatKeys = (payload: unknown) => camelizeKeysExcept(payload, KEPT_AS_SENT)
