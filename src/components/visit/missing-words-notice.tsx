import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { forgetMissingWords, useHasMissingWords } from '@/services/visits'

/** A record with a gap must not pass for a whole one. */
export function MissingWordsNotice({ visitId }: { visitId: number }) {
  if (!useHasMissingWords(visitId)) return null
  return (
    <Banner
      variant="warning"
      icon={Icons.TriangleAlert}
      title={t('visits.missingWords.title')}
      description={t('visits.missingWords.description')}
      dismiss={{ label: t('common.close'), onDismiss: () => forgetMissingWords(visitId) }}
    />
  )
}
