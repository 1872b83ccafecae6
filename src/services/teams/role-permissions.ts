import { TEAM_ROLE, type TeamRole } from '@/services/users/records'

// What a team role may see and do. Screens ask these predicates and hold no role check of their own.
// A null role is a clinician outside any clinic, who has full rights over their own workspace.

export type TeamPermission =
  | 'recordsSessions'
  | 'seesPatients'
  | 'managesClinicalRecords'
  | 'managesMembers'
  | 'managesOwners'
  | 'managesPatientAccess'
  | 'managesTemplates'
  | 'worksOnlyInSettings'
  | 'seesTeamBaa'
  | 'earnsReferralCredit'

/** A new role may do what it is given here, and nothing else. */
const TEAM_ROLE_PERMISSIONS: Record<TeamRole, readonly TeamPermission[]> = {
  owner: [
    'recordsSessions',
    'seesPatients',
    'managesClinicalRecords',
    'managesMembers',
    'managesOwners',
    'managesPatientAccess',
    'managesTemplates',
    'seesTeamBaa',
    'earnsReferralCredit',
  ],
  clinical_admin: [
    'recordsSessions',
    'seesPatients',
    'managesClinicalRecords',
    'managesMembers',
    'managesTemplates',
    'seesTeamBaa',
  ],
  clinician: ['recordsSessions', 'seesPatients'],
  it_admin: ['managesMembers', 'worksOnlyInSettings', 'seesTeamBaa'],
}

export const roleHasPermission = (role: TeamRole, permission: TeamPermission) =>
  TEAM_ROLE_PERMISSIONS[role].includes(permission)

export const canManageMembers = (role: TeamRole) => roleHasPermission(role, 'managesMembers')
export const canManagePatientAccess = (role: TeamRole) => roleHasPermission(role, 'managesPatientAccess')
export const canManageTemplates = (role: TeamRole) => roleHasPermission(role, 'managesTemplates')
export const canManageClinicalRecords = (role: TeamRole) => roleHasPermission(role, 'managesClinicalRecords')

const aloneOr = (role: TeamRole | null, permission: TeamPermission) =>
  role === null || roleHasPermission(role, permission)

export const canRecordSessions = (role: TeamRole | null) => aloneOr(role, 'recordsSessions')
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
  canManageMembers(viewerRole) &&
  (targetRole !== TEAM_ROLE.owner || roleHasPermission(viewerRole, 'managesOwners'))
