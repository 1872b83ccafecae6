/*
 * Shows a recommended update as a banner in the sidebar, with copy for either the desktop
 * application or the web. During a recording the banner stays, but its button does nothing and a
 * tooltip tells why. While installing, the button shows progress and the banner can't be
 * dismissed.
 */
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { t } from '@/i18n'
import { UPDATE_LEVEL, useAppUpdate } from '@/services/app-update'
import { useIsRecordingActive } from '@/services/live-session'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { UpdateBlockedTooltip } from './update-blocked-tooltip'

const DESKTOP_UPDATE_BANNER_COPY = {
  title: 'update.recommended.title',
  description: 'update.recommended.description',
  action: 'update.updateNow',
} as const

const WEB_UPDATE_BANNER_COPY = {
  title: 'update.web.title',
  description: 'update.web.description',
  action: 'update.web.reload',
} as const

/**
 * Chosen once, when the module loads. The objects hold keys and not texts, so the translation
 * still happens at render.
 */
const COPY = IS_DESKTOP_APP ? DESKTOP_UPDATE_BANNER_COPY : WEB_UPDATE_BANNER_COPY

/** Offers the newest version; never while it would cost a recording. */
export function SidebarUpdateBanner({ collapsed }: { collapsed: boolean }) {
  const { level, isInstalling, actions } = useAppUpdate()
  // Locks the button and also takes away its click handler, so a click can't start the update
  // whatever the lock looks like. The tooltip gets the same value and so agrees with the button.
  const isRecording = useIsRecordingActive()
  if (level !== UPDATE_LEVEL.RECOMMENDED || collapsed) return null
  return (
    <Banner
      placement="stacked"
      className="animate-fade-in"
      icon={Icons.Sparkles}
      title={t(COPY.title)}
      description={t(COPY.description)}
      actions={
        <UpdateBlockedTooltip isBlocked={isRecording}>
          <Button
            size="xs"
            PrefixIcon={<Icons.RefreshCw />}
            isLoading={isInstalling}
            isLocked={isRecording}
            onClick={isRecording ? undefined : actions.onUpdateNow}
          >
            {t(isInstalling ? 'update.downloading' : COPY.action)}
          </Button>
        </UpdateBlockedTooltip>
      }
      dismiss={
        isInstalling ? undefined : { label: t('update.dismiss'), onDismiss: actions.onDismissRecommended }
      }
    />
  )
}
