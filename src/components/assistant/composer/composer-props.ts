import type { ReactNode } from 'react'
import type { SendHold } from '@/services/assistant'
import type { PlaceholderTexts } from './composer-placeholder-text'
import type { ChatModes } from './controls/use-chat-mode-toggles'
import type { ComposerWriting } from './use-handoff-writing'
import type { SendMessage } from './use-send-message'

export type ChatComposerProps = PlaceholderTexts &
  ChatModes & {
    onSend: SendMessage
    isStreaming: boolean
    onStop?: () => void
    /** The chat of the message is still being made. */
    isSending?: boolean
    isStopping?: boolean
    /** An "@" offers patients. */
    canMention?: boolean
    /** The chat is about one patient: an "@" offers to take the text to a practice chat. */
    patientChat?: { patientName: string | null; onStartPracticeChat: (text: string) => void }
    initialText?: string
    autoFocus?: boolean
    /** What the clinician wrote, the patient as "@" and the name. */
    onTextChange?: (text: string) => void
    attachments?: ReactNode
    onAttach?: (files: File[]) => void
    isAttachDisabled?: boolean
    attachHint?: string
    notice?: ReactNode
    /** Attached files that are not ready. A message that names a patient goes without them being ready. */
    sendHold?: SendHold | null
    /** A summary that is being written into the composer. */
    writing?: ComposerWriting | null
    /** The summary is complete, or the clinician took over. */
    onWritten?: () => void
    /** `conversation` has room for fingers on narrow screens. */
    variant?: 'default' | 'conversation'
  }
