export * from './records'
export * from './failures'
export {
  teamQueries,
  useAcceptableInvitations,
  useClinicPatientAccess,
  useClinicTeam,
  useInactiveTeams,
  useTeamInvitationInvitee,
  useTeamInvitationPreview,
  useTeamInvitations,
  useTeamMembers,
  useCanRecordSessions,
  useUserRole,
} from './queries'
export * from './change-team'
export { refusalOfMember, whyNotAcceptable, type InvitationObstacle } from './acceptable'
export * from './team-forms'
export {
  finishTeamSetup,
  getTeamSetupDraft,
  resetTeamSetup,
  setTeamSetupDraft,
  useFailedInvitations,
  type FailedInvitation,
} from './team-setup-store'
