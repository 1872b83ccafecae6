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

/** What each status means. Lists, pages and rules ask this; a new status is decided here. The linter refuses other comparisons. */
const STAGE: Record<VisitStatus, 'planned' | 'running' | 'paused' | 'over'> = {
  pending: 'planned',
  in_progress: 'running',
  paused: 'paused',
  completed: 'over',
}

const isAt =
  (...stages: (typeof STAGE)[VisitStatus][]) =>
  (status: VisitStatus | undefined) =>
    status !== undefined && stages.includes(STAGE[status])

export const isPlannedVisitStatus = isAt('planned')
export const isRunningVisitStatus = isAt('running')
export const isPausedVisitStatus = isAt('paused')
/** Running or paused. */
export const isLiveVisitStatus = isAt('running', 'paused')
/** Can no longer be recorded, unless its clinician opens it again. */
export const isOverVisitStatus = isAt('over')

export const LIVE_VISIT_STATUSES = Object.values(VISIT_STATUS).filter(isLiveVisitStatus)
