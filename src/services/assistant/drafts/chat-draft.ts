import { moveChatAttachments } from '../attachments/attachment-drafts'
import type { ChatDepth } from '../stream/chat-depth'

/** What a screen hands to the chat page when it leads there. */
export interface ChatPageDraft {
  /** Whether the message goes out at once, or waits in the composer. */
  delivery: 'send' | 'compose'
  message: string
  files: readonly File[]
  /** Null for a chat about the whole practice. */
  patientId: number | null
  depth: ChatDepth
  evidence?: boolean
  /** The chat that is being summed up for this one. */
  handoffFromChatId?: number | null
}

const composerTexts = new Map<string, string>()
let pageDraft: ChatPageDraft | null = null
let practiceChatText: string | null = null

/** Names what is being written: in a chat, or in one that is yet to be made. */
export const chatDraftKey = (chatId: number | null | undefined, patientId: number | null | undefined) =>
  chatId ? `chat:${chatId}` : `new:${patientId ?? 'general'}`

export const getComposerDraft = (key: string): string => composerTexts.get(key) ?? ''

export function setComposerDraft(key: string, text: string) {
  if (text) composerTexts.set(key, text)
  else composerTexts.delete(key)
}

/** A new chat got its number: text and files go on under it. Text there gives way to newer text only. */
export function moveComposerDraft(from: string, to: string) {
  const text = composerTexts.get(from)
  if (text && from !== to) {
    composerTexts.delete(from)
    composerTexts.set(to, text)
  }
  moveChatAttachments(from, to)
}

export const setPendingChatDraft = (draft: ChatPageDraft) => {
  pageDraft = draft
}

export const hasPendingChatDraft = (patientId: number | null) => pageDraft?.patientId === patientId

/** A draft for somebody else is forgotten as well: it must not turn up later. */
export function takePendingChatDraft(patientId: number | null): ChatPageDraft | null {
  const draft = hasPendingChatDraft(patientId) ? pageDraft : null
  pageDraft = null
  return draft
}

/** Goes from the chat of a patient into a new practice chat. */
export const setPracticeChatText = (text: string) => {
  practiceChatText = text
}

export function takePracticeChatText(): string | null {
  const text = practiceChatText
  practiceChatText = null
  return text
}

export function forgetDrafts() {
  composerTexts.clear()
  pageDraft = null
  practiceChatText = null
}
