import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { t } from '@/i18n'
import type { SessionView } from '../-session/session-view'
import { useBusyAction } from './interruption/use-busy-action'

type PausedBannerProps = Pick<SessionView, 'isNotHeardYet' | 'recordedBy' | 'isPlayPauseDisabled'> & {
  onResume: () => Promise<void>
}

export function PausedBanner({
  isNotHeardYet,
  recordedBy,
  isPlayPauseDisabled,
  onResume,
}: PausedBannerProps) {
  const { run, isBusy } = useBusyAction(onResume)
  if (recordedBy === 'device') return <OtherDeviceBanner />
  if (!isNotHeardYet || recordedBy) return null
  return (
    <Banner
      role="status"
      variant="warning"
      icon={Icons.MicOff}
      title={t('visits.notHeardYet.title')}
      description={t('visits.notHeardYet.description')}
      actions={
        <Button
          size="sm"
          PrefixIcon={<Icons.Mic />}
          disabled={isPlayPauseDisabled}
          isLoading={isBusy}
          onClick={run}
        >
          {t('postVisitNotes.resumeRecording')}
        </Button>
      }
    />
  )
}

/** Nobody ends or resumes it unawares. */
const OtherDeviceBanner = () => (
  <Banner
    role="status"
    variant="info"
    icon={Icons.Mic}
    title={t('visits.recordingElsewhere.deviceTitle')}
    description={t('visits.recordingElsewhere.deviceDescription')}
  />
)
