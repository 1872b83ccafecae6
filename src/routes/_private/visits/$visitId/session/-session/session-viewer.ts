import { ownsRecord, toClinicTeam } from '@/services/teams'
import { useMe } from '@/services/users'
import type { Visit } from '@/services/visits'

export const SESSION_VIEWER_ROLE = {
  RECORDER: 'recorder',
  COLLEAGUE: 'colleague',
  PENDING: 'pending',
} as const
export type SessionViewerRole = (typeof SESSION_VIEWER_ROLE)[keyof typeof SESSION_VIEWER_ROLE]

/** Only who made a visit records it; colleagues read it on its page. */
export function useSessionViewerRole(visit: Pick<Visit, 'userId'> | undefined): SessionViewerRole {
  const { data: user } = useMe()
  if (!visit || !user) return SESSION_VIEWER_ROLE.PENDING
  const viewer = { userId: user.id, role: toClinicTeam(user)?.role ?? null }
  return ownsRecord(viewer, visit) ? SESSION_VIEWER_ROLE.RECORDER : SESSION_VIEWER_ROLE.COLLEAGUE
}
