import { onSuccession, registerLogoutCallback } from '@/services/auth'
import { clearChatAttachments } from '../attachments/attachment-drafts'
import { clearPendingChats } from '../chats/pending-chats'
import { forgetDrafts } from './chat-draft'
import { resetHandoffs } from './handoff-store'

/** Nothing that one user wrote may meet the next one. */
export function resetChatRegistries() {
  forgetDrafts()
  clearChatAttachments()
  clearPendingChats()
  resetHandoffs()
}

registerLogoutCallback(resetChatRegistries)
onSuccession(resetChatRegistries)
