import { useCurrentPatientId, useIsAssistantPanelRoute } from '@/components/patients/current-patient'
import { isSettingsOnlyRole, useClinicTeam } from '@/services/teams'
import { AssistantLauncher } from './assistant-launcher'
import { AssistantPanel } from './assistant-panel'

/** Beside the pages of patients and sessions; each patient has a panel of their own. */
export function AssistantPanelHost() {
  const isPanelRoute = useIsAssistantPanelRoute()
  const { data: team } = useClinicTeam()
  if (!isPanelRoute || isSettingsOnlyRole(team?.role)) return null
  return <PanelOfPage />
}

function PanelOfPage() {
  const patientId = useCurrentPatientId()
  return (
    <>
      <AssistantPanel key={patientId ?? 'general'} patientId={patientId} />
      <AssistantLauncher />
    </>
  )
}
