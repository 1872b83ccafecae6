import { TEAM_ROLE, type TeamRole } from '@/services/users/records'

// What a team role may see and do. Screens ask these predicates and hold no role check of their own.
// A null role is a clinician outside any clinic, who has full rights over their own workspace.

const { owner, clinical_admin, clinician, it_admin } = TEAM_ROLE

export const TEAM_ROLE_PERMISSIONS = {
  seesPatients: [owner, clinical_admin, clinician],
  managesClinicalRecords: [owner, clinical_admin],
  managesMembers: [owner, clinical_admin, it_admin],
  managesOwners: [owner],
  managesPatientAccess: [owner],
  managesTemplates: [owner, clinical_admin],
  worksOnlyInSettings: [it_admin],
  seesTeamBaa: [owner, clinical_admin, it_admin],
  earnsReferralCredit: [owner],
} as const satisfies Record<string, readonly TeamRole[]>

export type TeamPermission = keyof typeof TEAM_ROLE_PERMISSIONS

export function roleHasPermission(role: TeamRole, permission: TeamPermission): boolean {
  const roles: readonly TeamRole[] = TEAM_ROLE_PERMISSIONS[permission]
  return roles.includes(role)
}

export const canManageMembers = (role: TeamRole) => roleHasPermission(role, 'managesMembers')
export const canManagePatientAccess = (role: TeamRole) => roleHasPermission(role, 'managesPatientAccess')
export const canManageTemplates = (role: TeamRole) => roleHasPermission(role, 'managesTemplates')
export const canManageClinicalRecords = (role: TeamRole) => roleHasPermission(role, 'managesClinicalRecords')

const aloneOr = (role: TeamRole | null, permission: TeamPermission) =>
  role === null || roleHasPermission(role, permission)

export const canSeePatients = (role: TeamRole | null) => aloneOr(role, 'seesPatients')
export const canDeletePatient = (role: TeamRole | null) => aloneOr(role, 'managesClinicalRecords')
export const canEarnReferralCredit = (role: TeamRole | null) => aloneOr(role, 'earnsReferralCredit')

export const canRemoveCareTeamMembers = (role: TeamRole | null) =>
  role !== null && canManageClinicalRecords(role)

export const canEditCareTeam = (isOnCareTeam: boolean, role: TeamRole | null) =>
  isOnCareTeam || canRemoveCareTeamMembers(role)

export const isSettingsOnlyRole = (role: TeamRole | null | undefined): boolean =>
  role != null && roleHasPermission(role, 'worksOnlyInSettings')

/** The same rule decides who may change, remove or uninvite a person of the target role. */
export const canAssignTeamRole = (viewerRole: TeamRole, targetRole: TeamRole) =>
  canManageMembers(viewerRole) && (targetRole !== owner || roleHasPermission(viewerRole, 'managesOwners'))
