export * from './records'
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
export * from './change-team'
export * from './team-forms'
export {
  finishTeamSetup,
  getTeamSetupDraft,
  resetTeamSetup,
  setTeamSetupDraft,
  useFailedInvitations,
  type FailedInvitation,
} from './team-setup-store'
