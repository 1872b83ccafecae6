import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { t } from '@/i18n'
import {
  dismissPatientFilesNotice,
  PATIENT_FILES_NOTICE,
  useIsPatientFilesNoticeDismissed,
} from '@/services/device-memory'
import { useMe } from '@/services/users'

/** Says once that what is attached here stays with the patient. */
export function SavedToPatientNotice({ patientName }: { patientName: string | null }) {
  const { data: userId } = useMe({ select: ({ id }) => id })
  const isDismissed = useIsPatientFilesNoticeDismissed(PATIENT_FILES_NOTICE.savedToPatient, userId)
  if (userId === undefined || isDismissed) return null
  return (
    <Banner
      variant="info"
      placement="compact"
      role="status"
      icon={Icons.Paperclip}
      title={
        patientName
          ? t('chat.attachments.savesTo', { patient: patientName })
          : t('chat.attachments.savesToUnnamed')
      }
      description={t('chat.attachments.savedToPatientDescription')}
      actions={
        <Button
          variant="secondary"
          size="sm"
          onClick={() => dismissPatientFilesNotice(PATIENT_FILES_NOTICE.savedToPatient, userId)}
        >
          {t('chat.attachments.conversationOnlyDismiss')}
        </Button>
      }
    />
  )
}
