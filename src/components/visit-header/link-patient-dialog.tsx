import { useEffect, useRef, useState } from 'react'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { getPatientCreateOption, usePatientOptions } from '@/components/patients/use-patient-options'
import { t } from '@/i18n'
import { ChangePatientConfirmDialog } from './change-patient-confirm-dialog'
import { ChoosePatientDialog } from './choose-patient-dialog'
import { useLinkPatient } from './use-link-patient'

type LinkPatientDialogProps = {
  visitId: number
  /** Where analytics says that the patient was linked. */
  surface: string
  /** Another patient is linked now. */
  isChangingPatient?: boolean
  onClose: () => void
}

/** Open for as long as it is mounted. */
export function LinkPatientDialog({
  visitId,
  surface,
  isChangingPatient = false,
  onClose,
}: LinkPatientDialogProps) {
  const [layer, setLayer] = useState<'picker' | 'newPatient' | 'confirmation'>('picker')
  const [patient, setPatient] = useState({ id: '', name: '' })
  const options = usePatientOptions()
  const { linkPatient, isLinking } = useLinkPatient(visitId, surface, {
    success: t('visitDetail.linkPatientModal.success'),
    error: t(
      isChangingPatient ? 'visitDetail.linkPatientModal.changeError' : 'visitDetail.linkPatientModal.error',
    ),
  })

  // Whoever closes it while it saves may have opened the next one before the answer comes.
  const isMounted = useRef(false)
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
    }
  }, [])

  // With its name, which the next search may drop from the options.
  const choose = (id: string) =>
    setPatient({ id, name: options.patientOptions.find(({ value }) => value === id)?.name ?? '' })

  async function link(patientId: number, isNew: boolean) {
    await linkPatient(patientId, isNew)
    if (isMounted.current) onClose()
  }

  return (
    <>
      <ChoosePatientDialog
        open={layer === 'picker'}
        isChangingPatient={isChangingPatient}
        isLinking={isLinking}
        options={options}
        patientId={patient.id}
        onChoose={choose}
        onNewPatient={() => setLayer('newPatient')}
        onSubmit={() => (isChangingPatient ? setLayer('confirmation') : void link(Number(patient.id), false))}
        onClose={onClose}
      />
      <ChangePatientConfirmDialog
        open={layer === 'confirmation'}
        isPending={isLinking}
        patientName={patient.name}
        onCancel={() => setLayer('picker')}
        onConfirm={() => void link(Number(patient.id), false)}
      />
      <PatientFormDialog
        open={layer === 'newPatient'}
        prefill={getPatientCreateOption(options.patientSearch).prefill}
        onClose={() => setLayer('picker')}
        onPatientCreated={({ id }) => void link(id, true)}
      />
    </>
  )
}
