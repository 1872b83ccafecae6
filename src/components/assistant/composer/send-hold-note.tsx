import { t, type TextKey } from '@/i18n'
import type { SendHold } from '@/services/assistant'

/** Uploads say for themselves that they are on their way. */
const HOLD_TEXTS: Record<SendHold, TextKey | null> = {
  uploading: null,
  failed: 'chat.attachments.blockedByFailedUpload',
  overLimit: 'chat.attachments.blockedByOverLimit',
}

/** Why the attached files keep the message back. */
export function SendHoldNote({ hold }: { hold: SendHold | null }) {
  const text = hold && HOLD_TEXTS[hold]
  return (
    text && (
      <p role="status" className="w-full text-sm text-danger-foreground-subtle">
        {t(text)}
      </p>
    )
  )
}
