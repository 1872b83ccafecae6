import { Button } from '@/components/kit/actions/button'
import { PatientNoAccess } from '@/components/patients/patient-no-access'
import { t } from '@/i18n'
import { isPatientForbiddenError } from '@/services/patients'

type ChatLoadErrorProps = { error: Error; isRetrying: boolean; onRetry: () => void }

export const ChatLoadError = ({ error, isRetrying, onRetry }: ChatLoadErrorProps) =>
  isPatientForbiddenError(error) ? (
    <PatientNoAccess />
  ) : (
    <div role="alert" className="grid grow place-content-center justify-items-center gap-3 p-4 text-center">
      <p>{t('chat.loadError')}</p>
      <Button variant="secondary" size="sm" isLoading={isRetrying} onClick={onRetry}>
        {t('chat.retry')}
      </Button>
    </div>
  )
