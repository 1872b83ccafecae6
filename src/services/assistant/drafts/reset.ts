import { onSuccession, registerLogoutCallback } from '@/services/auth'
import { clearPendingChats } from '../chats/pending-chats'
import { forgetDrafts } from './drafts'
import { resetHandoffs } from './handoff-store'

/** Nothing that one user wrote may meet the next one. */
export function resetChatRegistries() {
  forgetDrafts()
  clearPendingChats()
  resetHandoffs()
}

registerLogoutCallback(resetChatRegistries)
onSuccession(resetChatRegistries)
