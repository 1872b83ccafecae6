import type { ComponentProps } from 'react'
import { Badge } from '@/components/kit/status/badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  hasRecord,
  isPlannedVisitStatus,
  VISIT_STATUS,
  type Visit,
  type VisitStatus,
} from '@/services/visits'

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

type VisitStatusBadgeProps = { visit: Pick<Visit, 'status' | 'transcriptionPipeline'> }

/** None for a recording that is being uploaded: its page tells how far that is. */
export const VisitStatusBadge = ({ visit }: VisitStatusBadgeProps) =>
  isPlannedVisitStatus(visit.status) && hasRecord(visit) ? null : (
    <Badge size="xs" fitIcon {...LOOK[visit.status]} />
  )
