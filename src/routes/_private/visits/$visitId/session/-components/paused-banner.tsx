import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { t } from '@/i18n'
import type { SessionView } from '../-session/session-view'
import { useBusyAction } from './interruption/use-busy-action'

type PausedBannerProps = Pick<SessionView, 'isPaused' | 'recordedBy' | 'isPlayPauseDisabled'> & {
  onResume: () => Promise<void>
}

/** For a session that was opened here, but not recorded since: who has just asked for it may believe that it listens. */
export function PausedBanner({ isPaused, recordedBy, isPlayPauseDisabled, onResume }: PausedBannerProps) {
  const [isOnlyOpened, setOnlyOpened] = useState(isPaused)
  const { run, isBusy } = useBusyAction(onResume)
  if (isOnlyOpened && !isPaused) setOnlyOpened(false)
  if (recordedBy === 'device') return <OtherDeviceBanner />
  if (!isOnlyOpened || recordedBy) return null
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
