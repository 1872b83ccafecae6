import { BrandMark } from '@/components/kit/foundations/brand-mark'
import { isConnectionFailure } from '@/config/backend/failure-class'
import { useLastPresent } from '@/hooks/use-last-present'
import { t } from '@/i18n'
import { useMe } from '@/services/users'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

/** Until it is known who is signed in. */
export function PrivatePending() {
  const { failureReason } = useMe({ enabled: false })
  const failure = useLastPresent(failureReason)
  const isOffline = IS_DESKTOP_APP && isConnectionFailure(failure)
  return (
    <main
      role="status"
      aria-label={t('login.preparingWorkspace')}
      className="grid h-dvh place-content-center justify-items-center gap-4"
    >
      <BrandMark isThinking className="size-12" />
      {isOffline && <p className="text-base-foreground-muted">{t('visits.recordingInterrupted.offline')}</p>}
    </main>
  )
}
