import type { ReactNode } from 'react'
import type { ComposerDocument, ComposerText, SendHold } from '@/services/assistant'
import type { PlaceholderTexts } from './composer-placeholder-text'
import type { ChatModes } from './controls/use-chat-mode-toggles'

/** A summary that is being written into the composer, as far as it has come. */
export interface ComposerWriting {
  status: 'waiting' | 'writing'
  text: string
}

/** What the clinician sends. The composer is empty by then. */
export interface ComposedMessage {
  /** Without the name of the patient. */
  text: string
  /** The patient whom it names. */
  patientId: number | null
  /** With the patient as "@" and the name. */
  textWithMention: string
  /** As it stood in the composer, to which it returns when it was refused. */
  document: ComposerDocument
}

export type ChatComposerProps = PlaceholderTexts &
  ChatModes & {
    /** What stands here. The composer follows it, whoever changes it. */
    text: ComposerText
    onSend: (message: ComposedMessage) => void
    isStreaming: boolean
    onStop?: () => void
    /** The chat of the message is still being made. */
    isSending?: boolean
    isStopping?: boolean
    /** An "@" offers patients. */
    canMention?: boolean
    /** The chat is about one patient: an "@" offers to take the text to a practice chat. */
    patientChat?: { patientName: string | null; onStartPracticeChat: (text: string) => void }
    autoFocus?: boolean
    attachments?: ReactNode
    onAttach?: (files: File[]) => void
    isAttachDisabled?: boolean
    attachHint?: string
    notice?: ReactNode
    /** Attached files that are not ready. A message that names a patient goes without them being ready. */
    sendHold?: SendHold | null
    writing?: ComposerWriting | null
    /** The clinician writes on, where the summary has come to. */
    onTakeOver?: () => void
    /** `conversation` has room for fingers on narrow screens. */
    variant?: 'default' | 'conversation'
  }
