import { z } from 'zod'

/** In the order of filters. */
export const VISIT_STATUS = {
  /** Scheduled, not started. */
  Pending: 'pending',
  InProgress: 'in_progress',
  Paused: 'paused',
  Completed: 'completed',
} as const
export const visitStatusSchema = z.enum(VISIT_STATUS)
export type VisitStatus = z.infer<typeof visitStatusSchema>

/** What each status means. Lists, pages and rules ask this; a new status is decided here. */
const STAGE: Record<VisitStatus, 'planned' | 'recorded' | 'over'> = {
  pending: 'planned',
  in_progress: 'recorded',
  paused: 'recorded',
  completed: 'over',
}

const isAt = (stage: (typeof STAGE)[VisitStatus]) => (status: VisitStatus) => STAGE[status] === stage

export const isPlannedVisitStatus = isAt('planned')
/** Being recorded or paused. */
export const isLiveVisitStatus = isAt('recorded')
export const isOverVisitStatus = isAt('over')

export const LIVE_VISIT_STATUSES = Object.values(VISIT_STATUS).filter(isLiveVisitStatus)
