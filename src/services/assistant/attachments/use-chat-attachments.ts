import { useStore } from 'zustand'
import type { AttachmentDraft } from './attachment-draft'
import { trackAttached, type AttachmentSource } from './attachment-events'
import { toAttachmentItem, toAttachmentUploads, type ChatAttachmentItem } from './attachment-item'

interface ChatAttachmentsOptions {
  draft: AttachmentDraft
  /** Null for no limit. */
  filesPerMessage: number | null
  /** Whose files the attachments also join; null in a chat about the practice. */
  patientId: number | null
}

interface AttachOptions {
  /** Whether the files also join those of the patient. */
  save?: boolean
  source?: AttachmentSource
}

/** The files of an unsent message, which are uploaded while it is written. */
export function useChatAttachments({ draft, filesPerMessage, patientId }: ChatAttachmentsOptions) {
  const { items: queued, sentIds, refusedLimit } = useStore(draft.state)
  const visible = queued.filter(({ localId }) => !sentIds.has(localId))
  const toItem = (item: (typeof queued)[number]) =>
    toAttachmentItem(item, draft.patientOf(item.file) !== null)
  const items = visible.map(toItem)

  const attach = async (
    files: readonly File[],
    { save = true, source }: AttachOptions = {},
  ): Promise<ChatAttachmentItem[]> => {
    const room = (filesPerMessage ?? Infinity) - draft.state.getState().items.length
    const accepted = files.slice(0, Math.max(0, room))
    draft.state.setState({ refusedLimit: accepted.length < files.length ? filesPerMessage : null })
    if (source) for (const file of accepted) trackAttached(file, source)
    const added = draft.add(accepted, save ? patientId : null)
    return (await draft.queue.whenSettled(added)).map(toItem)
  }

  return {
    items,
    files: visible.map(({ file }) => file),
    toUploads: (items: readonly ChatAttachmentItem[]) => toAttachmentUploads(items, patientId !== null),
    isFull: filesPerMessage !== null && items.length >= filesPerMessage,
    /** So many files are allowed, and the last ones attached were more. */
    refusedLimit,
    attach,
    retry: (localId: string) => draft.queue.retry(localId),
    remove: (localId: string) => draft.withdraw([{ localId }]),
    /** Takes everything back. */
    reset: () => draft.withdraw(queued),
  }
}
