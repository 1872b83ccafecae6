import { Button } from '@/components/kit/actions/button'
import { PatientNoAccess } from '@/components/patients/patient-no-access'
import { t } from '@/i18n'
import { isPatientForbiddenError } from '@/services/patients'
import type { Conversation } from './use-conversation'

/** In place of a chat that cannot be read. */
export const ChatLoadError = ({ conversation }: { conversation: Conversation }) =>
  isPatientForbiddenError(conversation.loadError) ? (
    <PatientNoAccess />
  ) : (
    <div role="alert" className="grid grow place-content-center justify-items-center gap-3 p-4 text-center">
      <p>{t('chat.loadError')}</p>
      <Button
        variant="secondary"
        size="sm"
        isLoading={conversation.isReloading}
        onClick={conversation.reload}
      >
        {t('chat.retry')}
      </Button>
    </div>
  )
