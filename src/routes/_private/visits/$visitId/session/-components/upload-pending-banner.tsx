import { useState } from 'react'
import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

type UploadPendingBannerProps = { isOffline: boolean; isRecording: boolean }

/** Offline, the recording goes on; only closing the tab would lose it. Once dismissed, it does not come back. */
export function UploadPendingBanner({ isOffline, isRecording }: UploadPendingBannerProps) {
  const [isDismissed, setDismissed] = useState(false)
  if (!isOffline || isDismissed) return null
  return (
    <Banner
      role="status"
      variant="neutral"
      icon={Icons.WifiOff}
      title={t('visits.uploadPending.title')}
      description={t(
        isRecording ? 'visits.uploadPending.description' : 'visits.uploadPending.pausedDescription',
      )}
      dismiss={{ label: t('visits.uploadPending.dismiss'), onDismiss: () => setDismissed(true) }}
    />
  )
}
