export * from './records'
export * from './role-permissions'
export * from './role-options'
export * from './record-access'
export * from './settings-paths'
export * from './clinic-team'
export * from './invitations'
export * from './failures'
export {
  teamQueries,
  useClinicPatientAccess,
  useClinicTeam,
  useInactiveTeams,
  useMyTeamInvitations,
  useTeamInvitationInvitee,
  useTeamInvitationPreview,
  useTeamInvitations,
  useTeamMembers,
  useUserRole,
} from './queries'
export { teamMutations } from './api'
export * from './change-team'
