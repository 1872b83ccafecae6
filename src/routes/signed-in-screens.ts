// The second download: every screen that needs a signed-in user, with its texts, in one file. Once it is there no
// screen is fetched any more, so each opens at once. `load-screens.ts` beside this file fetches it.
import '@/components/kit/hands-and-panels'
import '@/i18n/signed-in-texts'
import { reportMicRecoveryAfterReload } from '@/services/microphone'

// Nobody is asked for a microphone before.
reportMicRecoveryAfterReload()

export { PrivateLayout } from './_private/-components/private-layout'
export { WindowWork } from './_private/-background/window-work'
export { MaintenanceCover } from './-components/maintenance-cover'

export { AccessRestrictedPage } from './_private/access-restricted/page'
export { CalendarPage } from './_private/calendar/page'
export { ChatPage } from './_private/chat/page'
export { prefetchChat } from '@/components/assistant/history/use-hover-prefetch'
export { HomePage } from './_private/page'
export { EditNoteTemplatePage } from './_private/note-templates/$templateId/edit/page'
export { ExampleImportPage } from './_private/note-templates/from-example/page'
export { NewNoteTemplatePage } from './_private/note-templates/new/page'
export { NoteTemplatesPage } from './_private/note-templates/page'
export { SorvantaImportPage } from './_private/note-templates/from-sorvanta/page'
export { PatientPage } from './_private/patients/$patientId/page'
export { PatientsPage } from './_private/patients/page'
export { ProjectPage } from './_private/projects/$projectId/page'
export { ProjectsPage } from './_private/projects/page'
export { ResourceCenterPage } from './_private/resource-center/page'
export { ConfirmTeamPage } from './_private/team/confirm/page'
export { NewTeamPage } from './_private/team/new/page'
export { TeamReadyPage } from './_private/team/ready/page'
export { TrashPage } from './_private/trash/page'
export { VisitPage } from './_private/visits/$visitId/page'
export { SessionPage } from './_private/visits/$visitId/session/page'
export { VisitsPage } from './_private/visits/page'

export { SettingsLayout } from './_private/settings/-components/settings-layout'
export { AssistantClientsPage } from './_private/settings/mcp/page'
export { CalendarSettingsPage } from './_private/settings/calendar/page'
export { ConnectionsPage } from './_private/settings/connections/page'
export { DictateSettingsPage } from './_private/settings/dictate/page'
export { GeneralSettingsPage } from './_private/settings/general/page'
export { NotificationSettingsPage } from './_private/settings/notifications/page'
export { ProfilePage } from './_private/settings/profile/page'
export { ReferralsPage } from './_private/settings/referrals/page'
export { SettingsPage } from './_private/settings/page'
export { TeamSettingsPage } from './_private/settings/teams/page'

// Signed-in users come to these from mails and other sites.
export { ConnectContinuePage } from './(public)/connect/continue/page'
export { ConnectorResultPage } from './(public)/integrations/connectors/$connector/complete/page'
export { DrivePickPage } from './(public)/integrations/connectors/google_drive/pick/page'
export { CalendarResultPage } from './(public)/integrations/google-calendar/complete/page'
export { TeamInvitationPage } from './(public)/_guest/team-invitations/accept/page'

// What few guests see: the only dialog of the sign-up, and a new version of the desktop application.
export { GoogleAgreementsDialog } from './(public)/_guest/register/google-agreements-dialog'
export { RecommendedUpdateCard } from '@/components/app-update/recommended-update-card'
