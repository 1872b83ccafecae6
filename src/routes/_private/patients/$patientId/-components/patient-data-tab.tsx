import { PatientMemoryCard } from '@/components/memory/patient-memory-card'
import { MedicalHistorySection } from '@/components/patients/medical-history/medical-history-section'
import { CareTeamSection } from './care-team/care-team-section'

export const PatientDataTab = () => (
  <div className="grid grid-cols-[minmax(0,1fr)] gap-4">
    <CareTeamSection />
    <PatientMemoryCard />
    <MedicalHistorySection />
  </div>
)
