import { PatientMemoryCard } from '@/components/memory/patient-memory-card'
import { PatientFilesCard } from '@/components/patient-files/patient-files-card'
import { MedicalHistorySection } from '@/components/patients/medical-history/medical-history-section'
import { usePatientContext } from '@/components/patients/patient-context'
import { CareTeamSection } from './care-team/care-team-section'

export const PatientDataTab = () => (
  <div className="grid grid-cols-[minmax(0,1fr)] gap-4 print:block print:space-y-4">
    <CareTeamSection />
    <PatientMemoryCard />
    <MedicalHistorySection />
    <PatientFilesCard patient={usePatientContext()} />
  </div>
)
