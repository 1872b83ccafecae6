import { createStore } from 'zustand'
import { AttachmentDraft, type DraftScreen } from './attachment-draft'
import type { ChatAttachmentItem } from './attachment-item'
import { dropSavedCopy } from './drop-saved-copy'

type DraftsByKey = ReadonlyMap<string, AttachmentDraft>

/** The drafts with files, by the key that also names their text. Screens come and go, these stay. */
export const attachmentDrafts = createStore<{ byKey: DraftsByKey }>(() => ({ byKey: new Map() }))

const setDrafts = (drafts: Iterable<[string, AttachmentDraft]>) =>
  attachmentDrafts.setState({ byKey: new Map(drafts) })

const draftsByKey = () => attachmentDrafts.getState().byKey

export function openAttachmentDraft(key: string, screen: DraftScreen): AttachmentDraft {
  const existing = draftsByKey().get(key)
  if (existing) return existing
  const draft = new AttachmentDraft(screen)
  setDrafts([...draftsByKey(), [key, draft]])
  return draft
}

export function dropAttachmentDraft(key: string) {
  draftsByKey().get(key)?.queue.clear()
  setDrafts([...draftsByKey()].filter(([other]) => other !== key))
}

/** A new chat got its number: its files go on under it. */
export function moveChatAttachments(from: string, to: string) {
  const moved = draftsByKey().get(from)
  if (!moved || from === to) return
  setDrafts([...[...draftsByKey()].filter(([key]) => key !== from), [to, moved]])
}

/** Nothing that one user attached may meet the next one, who must not send the rest of it either. */
export function clearChatAttachments() {
  for (const draft of draftsByKey().values()) draft.abandon()
  setDrafts([])
}

type Listed = Pick<ChatAttachmentItem, 'localId'>

/** While a message goes out, its files may have moved to another key. */
const findDraftOf = ({ localId }: Listed) =>
  [...draftsByKey().values()].find(({ state }) =>
    state.getState().items.some((item) => item.localId === localId),
  )

/** Takes files out of sight while their message goes out, and shows them again when it was refused. */
export function setAttachmentsHeld(items: readonly Listed[], isHeld: boolean) {
  for (const item of items) {
    findDraftOf(item)?.state.setState(({ sentIds }) => {
      const others = [...sentIds].filter((localId) => localId !== item.localId)
      return { sentIds: new Set(isHeld ? [...others, item.localId] : others) }
    })
  }
}

/** The files stay where they are stored, for the message that they belong to. */
export function forgetAttachments(items: readonly Listed[]) {
  for (const item of items) findDraftOf(item)?.queue.remove(item.localId)
  setDrafts([...draftsByKey()].filter(([, { state }]) => state.getState().items.length > 0))
}

/** Takes files back that were not sent. */
export function withdrawAttachments(items: readonly Listed[]) {
  for (const item of items) {
    const state = findDraftOf(item)?.state
    const queued = state?.getState().items.find(({ localId }) => localId === item.localId)
    state?.setState({ refusedLimit: null })
    if (queued?.status === 'done') dropSavedCopy(queued.result)
  }
  forgetAttachments(items)
}

export const retryAttachment = (localId: string) => findDraftOf({ localId })?.queue.retry(localId)
