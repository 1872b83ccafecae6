import { z } from 'zod'
import { create } from 'zustand'
import { registerLogoutCallback } from '@/services/auth'
import { connectorSchema, type Connector, type ConnectorChatEvent } from './records'

// A chat that asked for a connection is remembered while the page is away at the provider's consent
// page, so that the result can lead back to it.

const STORAGE_KEY = 'connectors:chat-return'
const VALID_MS = 10 * 60_000

const chatReturnSchema = z.object({ chatId: z.number(), connector: connectorSchema, savedAt: z.number() })

export function saveConnectorChatReturn(chatId: number, connector: Connector) {
  try {
    sessionStorage.setItem(STORAGE_KEY, JSON.stringify({ chatId, connector, savedAt: Date.now() }))
  } catch {
    // Without storage the result opens the settings instead of the chat.
  }
}

function forgetConnectorChatReturn() {
  try {
    sessionStorage.removeItem(STORAGE_KEY)
  } catch {
    // Without storage nothing was remembered.
  }
}

/** Reads the remembered chat once; a chat that asked for another connector, or long ago, is dropped. */
export function takeConnectorChatReturn(connector: Connector) {
  try {
    const stored = sessionStorage.getItem(STORAGE_KEY)
    if (stored === null) return null
    sessionStorage.removeItem(STORAGE_KEY)
    const { savedAt, ...chatReturn } = chatReturnSchema.parse(JSON.parse(stored))
    const isUsable = chatReturn.connector === connector && Date.now() - savedAt <= VALID_MS
    return isUsable ? chatReturn : null
  } catch {
    return null
  }
}

type PendingChatEvent = {
  chatId: number
  event: ConnectorChatEvent
  /** The connection reads single files only, so the chat first asks which. */
  pickDriveFilesFirst: boolean
}

type ConnectorChatEventStore = {
  pending: PendingChatEvent | null
  set: (pending: PendingChatEvent) => void
  clear: () => void
}

/** What the chat still has to be told once it is open. */
export const useConnectorChatEventStore = create<ConnectorChatEventStore>((set) => ({
  pending: null,
  set: (pending) => set({ pending }),
  clear: () => set({ pending: null }),
}))

// The next person's connection must not lead to a chat of the one before.
registerLogoutCallback(() => {
  forgetConnectorChatReturn()
  useConnectorChatEventStore.getState().clear()
})
