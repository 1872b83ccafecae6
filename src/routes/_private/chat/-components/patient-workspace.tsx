import { useEffect } from 'react'
import { PatientWorkspacePanel } from '@/components/assistant/workspace/patient-workspace-panel'
import { useUiStore } from '@/services/layout'
import { usePatient } from '@/services/patients'

/** Stays from one chat of the patient to the next, and with it the uploads that are under way. */
export function PatientWorkspace({ patientId }: { patientId: number }) {
  const { data: patient, isLoadingError } = usePatient(patientId)
  useFoldedSidebar()
  return isLoadingError ? null : <PatientWorkspacePanel patient={patient} />
}

/** The workspace needs the room. */
function useFoldedSidebar() {
  useEffect(() => {
    const { setSidebarPatientChatCollapsed } = useUiStore.getState()
    setSidebarPatientChatCollapsed(true)
    return () => setSidebarPatientChatCollapsed(false)
  }, [])
}
