/*
 * Blocks the application with a dialog that can't be dismissed while the installed version is
 * below what is required. A recording holds it back, and it opens when that ends. Inside, an offer
 * to move the application goes before the update itself, and a failed update replaces the update
 * button with an error and a way to support. The first showing is reported to analytics.
 */
import { useEffect } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Banner } from '@/components/kit/status/banner'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { t } from '@/i18n'
import { UPDATE_LEVEL, useDesktopAppUpdate, type AppUpdateState } from '@/services/app-update'
import { getAuthStoreState } from '@/services/auth'
import { useIsRecordingActive } from '@/services/live-session'
import { openSupportUrl } from '@/services/support-chat'
import { MoveToApplicationsOffer } from './move-to-applications-offer'

/** The backend no longer works with this version: nothing goes on without the update but a recording. */
export function UpdateRequiredScreen() {
  const update = useDesktopAppUpdate()
  const isRecording = useIsRecordingActive()
  const isOpen = update.level === UPDATE_LEVEL.REQUIRED && !isRecording
  // Gets isOpen and not the level, so a dialog that a recording holds back isn't counted yet.
  useReportFirstShown(isOpen, update.minimumVersion)
  return (
    <Dialog.Root open={isOpen}>
      <Dialog.Content isDismissible={false} initialFocus="content">
        {update.moveToApplications ? (
          <MoveToApplicationsOffer offer={update.moveToApplications} isDismissible={false} />
        ) : (
          <RequiredUpdate update={update} />
        )}
      </Dialog.Content>
    </Dialog.Root>
  )
}

/**
 * The versions appear only when both are known, because the sentence names the two.
 */
function RequiredUpdate({ update }: { update: AppUpdateState }) {
  const { currentVersion: current, minimumVersion: minimum } = update
  return (
    <div className="flex flex-col gap-4">
      <CenteredDialogHeader
        icon={<IconBadge icon={Icons.RefreshCw} size="lg" />}
        title={t('update.required.title')}
        description={t('update.required.description')}
      >
        {current && minimum && (
          <p className="text-sm text-base-foreground-muted">
            {t('update.required.versions', { current, minimum })}
          </p>
        )}
      </CenteredDialogHeader>
      {update.failure ? (
        <FailedUpdate canRetry={update.failure.canRetry} {...update.actions} />
      ) : (
        <UpdateButton {...update} />
      )}
    </div>
  )
}

/**
 * Gets the whole update state but uses just these two fields.
 */
const UpdateButton = ({ isInstalling, actions }: AppUpdateState) => (
  <Button PrefixIcon={<Icons.RefreshCw />} isLoading={isInstalling} onClick={actions.onUpdateNow}>
    {t(isInstalling ? 'update.downloading' : 'update.required.action')}
  </Button>
)

/**
 * A failure that can't be retried leaves support as the only button, so it becomes the primary
 * one. Otherwise it steps back to secondary beside the retry, which runs the same action as the
 * first attempt.
 */
const FailedUpdate = ({ canRetry, onUpdateNow }: { canRetry: boolean; onUpdateNow: () => void }) => (
  <>
    <Banner
      role="alert"
      variant="error"
      icon={Icons.TriangleAlert}
      title={t('update.failed.title')}
      description={t(canRetry ? 'update.failed.description' : 'update.failed.unsupported')}
    />
    <Button
      variant={canRetry ? 'secondary' : 'primary'}
      PrefixIcon={<Icons.LifeBuoy />}
      onClick={openSupportUrl}
    >
      {t('update.contactSupport')}
    </Button>
    {canRetry && (
      <Button PrefixIcon={<Icons.RefreshCw />} onClick={onUpdateNow}>
        {t('update.tryAgain')}
      </Button>
    )}
  </>
)

/**
 * Outside the component, so it survives a new mount and allows one report for each load of the
 * page.
 */
let wasShown = false

function useReportFirstShown(isOpen: boolean, minimumVersion: string | null) {
  useEffect(() => {
    // A recording can close the dialog and its end can open it again, and a change of
    // minimumVersion runs the effect once more. Neither sends a second event.
    if (!isOpen || wasShown) return
    wasShown = true
    // The sign-in state is read at this moment and not subscribed to, so a later sign-in doesn't
    // run the effect.
    track(ANALYTICS_EVENT.DESKTOP_UPDATE_REQUIRED_SHOWN, {
      minimum_version: minimumVersion,
      is_authenticated: getAuthStoreState().isAuthenticated,
    })
  }, [isOpen, minimumVersion])
}
