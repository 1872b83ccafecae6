import type { TeamRole } from '@/services/users'
import { canManageClinicalRecords, canRecordSessions, canSeePatients } from './role-permissions'
import type { TeamMember } from './team'

/** The signed-in user as access rules see them; a null role means no clinic team. */
export type Viewer = { userId: number | null; role: TeamRole | null }

export const ownsRecord = (viewer: Viewer, record: { userId: number }) =>
  viewer.role === null || record.userId === viewer.userId

/** Only who made a visit records it, and only in a role that records. */
export const canRecordVisit = (viewer: Viewer, visit: { userId: number }) =>
  canRecordSessions(viewer.role) && ownsRecord(viewer, visit)

export const canEditVisitDetails = (viewer: Viewer, visit: { userId: number }) =>
  ownsRecord(viewer, visit) || (viewer.role !== null && canManageClinicalRecords(viewer.role))

export const isAuthoredByViewer = (viewer: Viewer, item: { author?: { id: number } | null }) =>
  viewer.role === null || !item.author || item.author.id === viewer.userId

export const isOnCareTeam = (userId: number, careTeam: readonly { id: number }[]) =>
  careTeam.some((person) => person.id === userId)

/** Who could join the care team of a patient. */
export const careTeamCandidates = (members: readonly TeamMember[], careTeam: readonly { id: number }[]) =>
  members.filter(({ userId, role }) => canSeePatients(role) && !isOnCareTeam(userId, careTeam))
