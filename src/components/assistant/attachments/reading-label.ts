import { t } from '@/i18n'
import {
  hasPageTotal,
  isStillRead,
  patientFileFailureText,
  PATIENT_FILE_STATE,
  type PatientFileStatus,
} from '@/services/patient-files'

/** How far the assistant is with a file that went out with a message. */
export function attachmentReadingLabel(
  status: PatientFileStatus | undefined,
  isRemoved: boolean,
): string | undefined {
  if (isRemoved) return t('chat.attachments.removed')
  if (!status || status.state === PATIENT_FILE_STATE.Unknown) return undefined
  if (status.state === PATIENT_FILE_STATE.Failed) {
    return status.failure
      ? t('chat.attachments.readFailedReason', { reason: patientFileFailureText(status.failure.reason) })
      : t('chat.attachments.readFailed')
  }
  if (!isStillRead(status)) return t('chat.attachments.read')
  return hasPageTotal(status)
    ? t('chat.attachments.readingPages', { read: status.pagesRead ?? 0, total: status.pagesTotal })
    : t('chat.attachments.preparing')
}

export const isUnreadable = (status: PatientFileStatus | undefined) =>
  status?.state === PATIENT_FILE_STATE.Failed

/** The same for many files together; `statuses` are those that the patient still has. */
export function pileReadingLabel(statuses: readonly PatientFileStatus[]): string {
  if (statuses.length === 0) return t('chat.attachments.removed')
  const unreadable = statuses.filter(isUnreadable).length
  const stillRead = statuses.filter(isStillRead).length
  if (stillRead > 0) {
    return t('chat.attachments.pileReading', { done: statuses.length - stillRead, total: statuses.length })
  }
  return unreadable > 0
    ? t('chat.attachments.pileReadFailed', { count: unreadable })
    : t('chat.attachments.pileRead')
}
