import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  BROWSER_EXTENSION_CAPABILITY,
  CALL_PLATFORM_NAME,
  focusCapturedTab,
  useBrowserExtensionStatus,
} from '@/services/browser-extension'
import { useCallTabCapture } from '@/services/patient-audio'

/** Which call's tab is recorded. Says so, too, once that tab is gone and only the microphone is left. */
export function RecordingSourceLabel({ visitId }: { visitId: number }) {
  const { hasCapability } = useBrowserExtensionStatus()
  const capture = useCallTabCapture(visitId)
  if (!capture?.platform) return null
  const { tabClosed } = capture
  const platform = CALL_PLATFORM_NAME[capture.platform]
  return (
    <div className="flex flex-wrap items-center gap-2 text-sm">
      <p
        role="status"
        data-closed={tabClosed || undefined}
        className="flex items-center gap-1.5 data-closed:text-warning-foreground-subtle"
      >
        <Icons.Video aria-hidden className="size-4 shrink-0" />
        {t(tabClosed ? 'visits.recordingSource.tabClosed' : 'visits.recordingSource.recordingFrom', {
          platform,
        })}
      </p>
      {!tabClosed && hasCapability(BROWSER_EXTENSION_CAPABILITY.FOCUS_CAPTURED_TAB) && (
        <Button size="xs" variant="secondary" onClick={focusCapturedTab}>
          {t('visits.recordingSource.goToTab')}
        </Button>
      )}
    </div>
  )
}
