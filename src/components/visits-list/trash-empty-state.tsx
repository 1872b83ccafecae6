import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'

export const TrashEmptyState = () => (
  <EmptyState
    fillOnMobile
    icon={Icons.Trash2}
    title={t('trash.emptyTitle')}
    description={t('trash.emptyDescription')}
  />
)
