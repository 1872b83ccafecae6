import type { ReactNode } from 'react'
import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { forgetMissingWords, useMissingWordsOf } from '@/services/visits'

type MissingWordsNoticeProps = {
  visitId: number
  /** Brings back the words whose sound was kept. */
  resume?: ReactNode
}

/** A record with a gap must not pass for a whole one. */
export function MissingWordsNotice({ visitId, resume }: MissingWordsNoticeProps) {
  const missing = useMissingWordsOf(visitId)
  if (missing === 'none') return null
  const isHeard = missing === 'heard'
  return (
    <Banner
      variant="warning"
      icon={Icons.TriangleAlert}
      title={t(isHeard ? 'visits.missingWords.heardTitle' : 'visits.missingWords.title')}
      description={t(isHeard ? 'visits.missingWords.heardDescription' : 'visits.missingWords.description')}
      actions={isHeard && resume}
      dismiss={{ label: t('common.close'), onDismiss: () => forgetMissingWords(visitId) }}
    />
  )
}
