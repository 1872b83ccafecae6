import { useId, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { Dialog } from '@/components/kit/overlays/dialog'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { PatientChoice } from '@/components/patients/patient-choice'
import type { PatientOptions } from '@/components/patients/use-patient-options'
import { t } from '@/i18n'

type ChoosePatientDialogProps = {
  open: boolean
  /** Another patient is linked now. */
  isChangingPatient: boolean
  isLinking: boolean
  options: PatientOptions
  /** Empty for nobody yet. */
  patientId: string
  onChoose: (patientId: string) => void
  onNewPatient: () => void
  onSubmit: () => void
  onClose: () => void
}

/** Chooses the patient of a visit. */
export function ChoosePatientDialog({
  open,
  isChangingPatient,
  isLinking,
  options,
  patientId,
  onChoose,
  onNewPatient,
  onSubmit,
  onClose,
}: ChoosePatientDialogProps) {
  const labelId = useId()
  const [box, setBox] = useState<HTMLElement | null>(null)
  return (
    <Dialog.Root open={open} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Content ref={setBox}>
        <CenteredDialogHeader
          icon={<IconBadge icon={Icons.Link} size="lg" />}
          title={t(`visitDetail.linkPatientModal.${isChangingPatient ? 'changeTitle' : 'title'}`)}
          description={t('visitDetail.linkPatientModal.description')}
        />
        <div className="grid gap-1.5">
          <span id={labelId} className="text-sm font-medium">
            {t('visitDetail.linkPatientModal.selectPatient')}
          </span>
          <PatientChoice
            aria-labelledby={labelId}
            portalContainer={box}
            options={options}
            value={patientId}
            isLinking={isLinking}
            onChange={onChoose}
            onCreate={onNewPatient}
          />
        </div>
        <div className="grid gap-2">
          <Button disabled={patientId === ''} isLoading={isLinking} onClick={onSubmit}>
            {t(`visitDetail.linkPatientModal.${isChangingPatient ? 'changeSubmit' : 'submit'}`)}
          </Button>
          <Button variant="tertiary" disabled={isLinking} onClick={onClose}>
            {t('common.cancel')}
          </Button>
        </div>
      </Dialog.Content>
    </Dialog.Root>
  )
}
