import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

/** Whoever looks for the latest words must not believe that nobody is heard. */
export const SlowConnectionBanner = () => (
  <Banner
    role="status"
    variant="neutral"
    icon={Icons.Clock}
    title={t('visits.lateWords.title')}
    description={t('visits.lateWords.description')}
  />
)
