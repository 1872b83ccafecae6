import { ClosedRecord } from '@/components/frame/closed-record'
import { PageErrorState } from '@/components/frame/page-error-state'
import { Icons } from '@/components/kit/foundations/icons'
import { isRefusal } from '@/config/backend/api'
import { t } from '@/i18n'

type VisitLoadErrorProps = { error: Error | null; onRetry: () => void }

/** In place of a session that could not be read. */
export const VisitLoadError = ({ error, onRetry }: VisitLoadErrorProps) =>
  isRefusal(error) ? (
    <ClosedRecord
      icon={Icons.FileMinus}
      title={t('visitNote.gone.title')}
      description={t('visitNote.gone.description')}
      back={{ to: '/', label: t('visitNote.backToHome') }}
    />
  ) : (
    <PageErrorState message={t('visitNote.loadError')} onRetry={onRetry} />
  )
