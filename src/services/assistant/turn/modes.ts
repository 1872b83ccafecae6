import { useState } from 'react'
import { CHAT_DEPTH, type ChatDepth } from '../stream/chat-depth'
import type { LastTurn } from './turn-state'

/** How the next message is answered. Each composer has its own choice, and none is stored. */

export function useDepthMode() {
  const [depth, setDepth] = useState<ChatDepth>(CHAT_DEPTH.quick)
  return { depth, setDepth, resetDepth: () => setDepth(CHAT_DEPTH.quick) }
}

export function useEvidenceMode() {
  const [evidence, setEvidence] = useState(false)
  return { evidence, setEvidence, resetEvidence: () => setEvidence(false) }
}

/** An answer goes on as it began, as long as that is known. */
export const getContinueMode = (chatId: number | null, lastTurn: LastTurn | null): Omit<LastTurn, 'chatId'> =>
  lastTurn && lastTurn.chatId === chatId
    ? { depth: lastTurn.depth, evidence: lastTurn.evidence }
    : { depth: CHAT_DEPTH.quick, evidence: false }
