import { UpdateBlockedTooltip } from '@/components/app-update/update-blocked-tooltip'
import { Button } from '@/components/kit/actions/button'
import { Spinner } from '@/components/kit/status/spinner'
import { SettingsRow } from '@/components/settings/settings-row'
import { useRunOnce } from '@/hooks/use-run-once'
import { t } from '@/i18n'
import { useDesktopAppUpdate, type AppUpdateState } from '@/services/app-update'
import { useIsRecordingActive } from '@/services/live-session'

/** The version of the desktop application, and the way to the next one. */
export function AppUpdateRow() {
  const update = useDesktopAppUpdate()
  useRunOnce(update.actions.onCheckForUpdates)
  if (update.currentVersion === null) return null
  return (
    <SettingsRow
      title={t('settings.general.appUpdate.title')}
      description={describe(update, update.currentVersion)}
    >
      {update.hasUpdate ? <UpdateButton {...update} /> : update.isChecking && <CheckingSign />}
    </SettingsRow>
  )
}

function describe(
  { isChecking, hasUpdate, failure, availableVersion: latest }: AppUpdateState,
  version: string,
) {
  if (isChecking) return t('settings.general.appUpdate.checking', { version })
  if (!hasUpdate && failure?.kind === 'check') return t('settings.general.appUpdate.unknown', { version })
  if (!hasUpdate) return t('settings.general.appUpdate.upToDate', { version })
  return latest
    ? t('settings.general.appUpdate.available', { version, latest })
    : t('settings.general.appUpdate.availableUnknown', { version })
}

function UpdateButton({ isInstalling, actions }: AppUpdateState) {
  const isRecording = useIsRecordingActive()
  return (
    <UpdateBlockedTooltip isBlocked={isRecording}>
      <Button
        size="sm"
        variant="secondary"
        isLoading={isInstalling}
        isLocked={isRecording}
        onClick={isRecording ? undefined : actions.onUpdateNow}
      >
        {t('update.updateNow')}
      </Button>
    </UpdateBlockedTooltip>
  )
}

const CheckingSign = () => (
  <span role="status" aria-label={t('settings.general.appUpdate.checkingLabel')}>
    <Spinner />
  </span>
)
