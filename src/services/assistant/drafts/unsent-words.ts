import { onSuccession, registerLogoutCallback } from '@/services/auth'
import { registerUnfinishedWork, type WorkKind } from '@/services/unfinished-work'
import { clearPendingChats } from '../chats/pending-chats'
import { forgetDrafts, hasUnsentFiles, hasUnsentWords } from './drafts'
import { forgetHomeDraft, homeDraft } from './home-draft'
import { resetHandoffs, useHandoffStore } from './handoff-store'

/** Nothing that one user wrote may meet the next one. */
export function resetChatRegistries() {
  forgetDrafts()
  forgetHomeDraft()
  clearPendingChats()
  resetHandoffs()
}

onSuccession(resetChatRegistries)
// Whose session has only expired finds everything again.
registerLogoutCallback(({ isExpectedBack }) => {
  if (!isExpectedBack) resetChatRegistries()
})

/** Other pages of ours leave it where it is, and so does a session that expires. */
const askBeforeEnd = (kind: WorkKind, isUnfinished: () => boolean) =>
  registerUnfinishedWork({
    kind,
    isUnfinished,
    isLostBy: (wayOut) => wayOut === 'signingOut' || wayOut === 'closing',
  })

askBeforeEnd(
  'text',
  () =>
    hasUnsentWords() ||
    homeDraft.text.get() !== null ||
    Object.keys(useHandoffStore.getState().handoffs).length > 0,
)
askBeforeEnd('file', () => hasUnsentFiles() || homeDraft.files.getState().files.length > 0)
