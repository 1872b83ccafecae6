import { useEffect, useId, useRef, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { PatientPicker } from '@/components/patients/patient-picker'
import { getPatientCreateOption, usePatientOptions } from '@/components/patients/use-patient-options'
import { t } from '@/i18n'
import { ChangePatientConfirmDialog } from './change-patient-confirm-dialog'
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
  const labelId = useId()
  const [box, setBox] = useState<HTMLElement | null>(null)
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

  async function link(patientId: number, isNew: boolean) {
    await linkPatient(patientId, isNew)
    if (isMounted.current) onClose()
  }

  return (
    <>
      <Dialog.Root open={layer === 'picker'} onOpenChange={(isOpen) => !isOpen && onClose()}>
        <Dialog.Content ref={setBox}>
          <Dialog.Header className="items-center text-center">
            <IconBadge icon={Icons.Link} size="lg" />
            <Dialog.Title className="border-none px-8 pb-0">
              {t(
                isChangingPatient
                  ? 'visitDetail.linkPatientModal.changeTitle'
                  : 'visitDetail.linkPatientModal.title',
              )}
            </Dialog.Title>
            <Dialog.Description>{t('visitDetail.linkPatientModal.description')}</Dialog.Description>
          </Dialog.Header>
          <div className="grid gap-1.5">
            <span id={labelId} className="text-sm font-medium">
              {t('visitDetail.linkPatientModal.selectPatient')}
            </span>
            <div className="flex items-center gap-2">
              <PatientPicker
                aria-labelledby={labelId}
                portalContainer={box}
                options={options}
                value={patient.id}
                onChange={(id) =>
                  setPatient({
                    id,
                    name: options.patientOptions.find(({ value }) => value === id)?.name ?? '',
                  })
                }
                onCreate={() => setLayer('newPatient')}
              />
              <Button
                variant="secondary"
                PrefixIcon={<Icons.Plus />}
                disabled={isLinking}
                onClick={() => setLayer('newPatient')}
              >
                {t('visitDetail.linkPatientModal.newPatient')}
              </Button>
            </div>
          </div>
          <div className="grid gap-2">
            <Button
              disabled={patient.id === ''}
              isLoading={isLinking}
              onClick={() =>
                isChangingPatient ? setLayer('confirmation') : void link(Number(patient.id), false)
              }
            >
              {t(
                isChangingPatient
                  ? 'visitDetail.linkPatientModal.changeSubmit'
                  : 'visitDetail.linkPatientModal.submit',
              )}
            </Button>
            <Button variant="tertiary" disabled={isLinking} onClick={onClose}>
              {t('common.cancel')}
            </Button>
          </div>
        </Dialog.Content>
      </Dialog.Root>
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
