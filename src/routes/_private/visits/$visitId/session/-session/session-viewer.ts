import { canRecordVisit, useUserRole } from '@/services/teams'
import type { Visit } from '@/services/visits'

export const SESSION_VIEWER_ROLE = {
  RECORDER: 'recorder',
  COLLEAGUE: 'colleague',
  PENDING: 'pending',
} as const
export type SessionViewerRole = (typeof SESSION_VIEWER_ROLE)[keyof typeof SESSION_VIEWER_ROLE]

/** Whoever doesn't record the visit reads it on its page. */
export function useSessionViewerRole(visit: Pick<Visit, 'userId'> | undefined): SessionViewerRole {
  const viewer = useUserRole()
  if (!visit || viewer.userId === null) return SESSION_VIEWER_ROLE.PENDING
  return canRecordVisit(viewer, visit) ? SESSION_VIEWER_ROLE.RECORDER : SESSION_VIEWER_ROLE.COLLEAGUE
}
