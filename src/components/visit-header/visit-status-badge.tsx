import type { ComponentProps } from 'react'
import { Badge } from '@/components/kit/status/badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { VISIT_STATUS, type VisitStatus } from '@/services/visits'

const LOOK: Record<VisitStatus, ComponentProps<typeof Badge>> = {
  [VISIT_STATUS.Completed]: {
    appearance: 'outline',
    color: 'default',
    children: t('visits.status.completed'),
  },
  [VISIT_STATUS.InProgress]: { color: 'warning', children: t('visits.status.inProgress') },
  [VISIT_STATUS.Paused]: { color: 'disabled', icon: <Icons.Pause />, children: t('visits.status.paused') },
  [VISIT_STATUS.Pending]: { color: 'brand', icon: <Icons.Calendar />, children: t('visits.status.pending') },
}

export const VisitStatusBadge = ({ status }: { status: VisitStatus }) => (
  <Badge size="xs" fitIcon {...LOOK[status]} />
)
