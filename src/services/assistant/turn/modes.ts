import { CHAT_DEPTH } from '../stream/chat-depth'
import type { LastTurn } from './turn-state'

/** An answer goes on as it began, as long as that is known. */
export const getContinueMode = (chatId: number | null, lastTurn: LastTurn | null): Omit<LastTurn, 'chatId'> =>
  lastTurn && lastTurn.chatId === chatId
    ? { depth: lastTurn.depth, evidence: lastTurn.evidence }
    : { depth: CHAT_DEPTH.quick, evidence: false }
