import { Button } from '@/components/kit/actions/button'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { isChunkLoadError } from '@/services/app-version'

export function RouteErrorScreen({ error }: { error: unknown }) {
  const reason = isChunkLoadError(error) ? 'newVersion' : 'failed'
  return (
    <div className="grid min-h-dvh grow place-items-center p-4 in-data-shell:min-h-0">
      <EmptyState
        isPage
        icon={reason === 'newVersion' ? Icons.RefreshCw : Icons.AlertCircle}
        title={t(`routeError.${reason}.title`)}
        description={t(`routeError.${reason}.description`)}
        bordered={false}
        primaryActionOnMobile
        action={(variant) => (
          <Button variant={variant} onClick={() => window.location.reload()}>
            {t('routeError.reload')}
          </Button>
        )}
      />
    </div>
  )
}
