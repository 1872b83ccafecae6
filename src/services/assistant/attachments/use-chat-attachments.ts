import { useEffect, useId, useLayoutEffect } from 'react'
import { useStore } from 'zustand'
import { emptyDraftState, type DraftScreen } from './attachment-draft'
import {
  attachmentDrafts,
  dropAttachmentDraft,
  forgetAttachments,
  openAttachmentDraft,
  retryAttachment,
  setAttachmentsHeld,
  withdrawAttachments,
} from './attachment-drafts'
import { trackAttached, type AttachmentSource } from './attachment-events'
import { toAttachmentItem, toAttachmentUploads, type ChatAttachmentItem } from './attachment-item'

interface ChatAttachmentsOptions extends DraftScreen {
  /** Names the unsent message; without one its files go with the screen. */
  draftKey?: string
  /** Null for no limit. */
  filesPerMessage: number | null
  isPatientChat: boolean
}

interface AttachOptions {
  /** Whether the files also join those of the patient. */
  save?: boolean
  source?: AttachmentSource
}

/** The files of an unsent message, which are uploaded while it is written. */
export function useChatAttachments(options: ChatAttachmentsOptions) {
  const { draftKey, filesPerMessage, getChatId, isPatientChat, savePatientId } = options
  const ownKey = useId()
  const key = draftKey ?? ownKey
  const draft = useStore(attachmentDrafts, ({ byKey }) => byKey.get(key))
  const { items: queued, sentIds, refusedLimit } = useStore(draft?.state ?? emptyDraftState)

  const screen: DraftScreen = { getChatId, savePatientId }
  useLayoutEffect(() => draft?.updateScreen(screen))
  useEffect(() => () => dropAttachmentDraft(ownKey), [ownKey])

  const visible = queued.filter(({ localId }) => !sentIds.has(localId))
  const items = visible.map((item) =>
    toAttachmentItem(item, savePatientId !== null && !draft?.neverSaved.has(item.file)),
  )

  const attach = async (
    files: readonly File[],
    { save = true, source }: AttachOptions = {},
  ): Promise<ChatAttachmentItem[]> => {
    const draft = openAttachmentDraft(key, screen)
    const room = (filesPerMessage ?? Infinity) - draft.state.getState().items.length
    const accepted = files.slice(0, Math.max(0, room))
    draft.state.setState({ refusedLimit: accepted.length < files.length ? filesPerMessage : null })
    for (const file of accepted) {
      if (source) trackAttached(file, source)
      if (!save) draft.neverSaved.add(file)
    }
    const settled = await draft.queue.whenSettled(draft.queue.enqueue(accepted))
    return settled.map((item) => toAttachmentItem(item, draft.savesToPatient(item.file)))
  }

  return {
    items,
    files: visible.map(({ file }) => file),
    uploads: toAttachmentUploads(items, isPatientChat),
    toUploads: (items: readonly ChatAttachmentItem[]) => toAttachmentUploads(items, isPatientChat),
    hasFailed: items.some(({ status }) => status === 'error'),
    isUploading: items.some(({ status }) => status === 'queued' || status === 'uploading'),
    isFull: filesPerMessage !== null && items.length >= filesPerMessage,
    /** So many files are allowed, and the last ones attached were more. */
    refusedLimit,
    attach,
    retry: (localId: string) => retryAttachment(localId),
    remove: (localId: string) => withdrawAttachments([{ localId }]),
    /** Takes them out of sight while their message goes out. */
    hold: (items: readonly ChatAttachmentItem[]) => setAttachmentsHeld(items, true),
    /** The message was refused. */
    release: (items: readonly ChatAttachmentItem[]) => setAttachmentsHeld(items, false),
    /** The message was accepted: they belong to it now. */
    discard: (items: readonly ChatAttachmentItem[]) => forgetAttachments(items),
    /** Takes everything back. */
    reset: () => withdrawAttachments(queued),
  }
}
