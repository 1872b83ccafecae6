import { PatientFilesCard } from '@/components/patient-files/patient-files-card'
import { MedicalHistorySection } from '@/components/patients/medical-history/medical-history-section'
import { PatientProvider } from '@/components/patients/patient-context'
import { PatientAvatar } from '@/components/patients/patient-avatar'
import { formatBirth } from '@/components/patients/patient-age'
import { VisitPatientMenu } from '@/components/visit-header/visit-patient-menu'
import { formatPatientName, usePatient } from '@/services/patients'
import type { VisitDetail } from '@/services/visits'
import { PatientVisitHistory } from './patient-visit-history'

type SessionPatientDetailsProps = { visitId: number; patient: NonNullable<VisitDetail['patient']> }

/** To read during the conversation; it is changed on the patient's own page. */
export function SessionPatientDetails({ visitId, patient }: SessionPatientDetailsProps) {
  const { data: record } = usePatient(patient.id)
  const patientName = formatPatientName(record ?? patient)
  const birth = formatBirth((record ?? patient).dateOfBirth)
  return (
    <>
      <div className="flex items-center gap-3">
        <PatientAvatar patient={record ?? patient} />
        <div className="min-w-0 grow">
          <h2 className="font-semibold wrap-anywhere">{patientName}</h2>
          {birth && <p className="text-sm text-base-foreground-muted">{birth}</p>}
        </div>
        <VisitPatientMenu visitId={visitId} patientName={patientName} surface="session_patient_tab" />
      </div>
      <PatientVisitHistory patientId={patient.id} />
      {record && (
        <PatientProvider patient={record}>
          <MedicalHistorySection readOnly />
        </PatientProvider>
      )}
      <PatientFilesCard patient={patient} readOnly />
    </>
  )
}
