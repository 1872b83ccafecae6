import { t } from '@/i18n'
import type { SendHold } from '@/services/assistant'

/** Why attached files keep the message back. Uploads say so themselves. */
const HOLD_TEXTS: Record<SendHold, (() => string) | null> = {
  uploading: null,
  failed: () => t('chat.attachments.blockedByFailedUpload'),
  overLimit: () => t('chat.attachments.blockedByOverLimit'),
}

export const sendHoldText = (hold: SendHold | null) => (hold && HOLD_TEXTS[hold]?.()) ?? null
