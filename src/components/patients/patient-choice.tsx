/*
 * Puts the patient picker beside a button for a new patient. Both lead to the same `onCreate`, and
 * both are disabled while `isLinking`, so no second choice can be made meanwhile.
 */
import type { ComponentProps } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { PatientPicker } from './patient-picker'

/**
 * `isLinking` is taken out before the rest goes to the picker, and it overrides a `disabled`
 * passed in.
 */
type PatientChoiceProps = ComponentProps<typeof PatientPicker> & { isLinking: boolean }

/** Whose a session is: somebody who is found, or somebody new. */
export const PatientChoice = ({ isLinking, ...picker }: PatientChoiceProps) => (
  <div className="flex gap-2 max-sm:flex-col">
    <PatientPicker {...picker} disabled={isLinking} />
    <Button
      variant="secondary"
      PrefixIcon={<Icons.Plus />}
      disabled={isLinking}
      onClick={() => picker.onCreate()}
    >
      {t('newVisit.patient.newPatient')}
    </Button>
  </div>
)
