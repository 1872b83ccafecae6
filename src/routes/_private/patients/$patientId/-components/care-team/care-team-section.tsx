import { usePatientContext } from '@/components/patients/patient-context'
import { useClinicPatientAccess } from '@/services/teams'
import { CareTeamCard } from './care-team-card'

/** Only a clinic shares its patients. */
export function CareTeamSection() {
  const patient = usePatientContext()
  const { data: access } = useClinicPatientAccess()
  if (!access || !patient.careTeam) return null
  return (
    <CareTeamCard patient={patient} careTeam={patient.careTeam} seesEveryPatient={access.seesEveryPatient} />
  )
}
