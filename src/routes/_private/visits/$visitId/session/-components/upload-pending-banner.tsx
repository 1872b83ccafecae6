import { useState } from 'react'
import { Banner } from '@/components/kit/banner'
import { Icons } from '@/components/kit/icons'
import { t } from '@/i18n'

/** Offline, the recording goes on; only closing the tab would lose it. */
export function UploadPendingBanner({ isRecording }: { isRecording: boolean }) {
  const [isDismissed, setDismissed] = useState(false)
  if (isDismissed) return null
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
