import { useState } from 'react'
import { PageBackButton } from '@/components/frame/page-back-button'
import { PageHeader } from '@/components/kit/data/page-header'
import { PatientFileUploadsProvider } from '@/components/patient-files/patient-file-uploads-provider'
import { formatBirth } from '@/components/patients/patient-age'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { PatientProvider } from '@/components/patients/patient-context'
import { formatPatientName, refreshPatientDetail, type Patient } from '@/services/patients'
import { canDeletePatient, useUserRole } from '@/services/teams'
import { DeletePatientDialog } from './delete-patient-dialog'
import { PatientHeaderActions } from './header/patient-header-actions'
import { PatientTabs } from './patient-tabs'

export function PatientRecord({ patient }: { patient: Patient }) {
  const { role } = useUserRole()
  const [dialog, setDialog] = useState<'edit' | 'delete' | null>(null)
  const birth = formatBirth(patient.dateOfBirth)
  const closeDialog = () => setDialog(null)

  function edit() {
    void refreshPatientDetail(patient.id)
    setDialog('edit')
  }

  return (
    <PatientProvider patient={patient}>
      <PageHeader
        layout="bordered"
        mobileAction="inline"
        back={<PageBackButton />}
        title={<span className="ph-no-capture block wrap-anywhere">{formatPatientName(patient)}</span>}
        subtitle={birth && <span className="ph-no-capture">{birth}</span>}
        subtitleVisibility="always"
        action={
          <PatientHeaderActions
            patientId={patient.id}
            onEdit={edit}
            onDelete={canDeletePatient(role) ? () => setDialog('delete') : undefined}
          />
        }
      />
      <PatientFileUploadsProvider patientId={patient.id}>
        <PatientTabs patientId={patient.id} />
      </PatientFileUploadsProvider>
      <PatientFormDialog patient={patient} open={dialog === 'edit'} onClose={closeDialog} />
      <DeletePatientDialog patient={patient} open={dialog === 'delete'} onClose={closeDialog} />
    </PatientProvider>
  )
}
