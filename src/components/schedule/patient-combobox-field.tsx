import type { Control, FieldPath, FieldValues } from 'react-hook-form'
import { IconButton } from '@/components/kit/actions/icon-button'
import { FormField } from '@/components/kit/forms/form-field'
import { Icons } from '@/components/kit/foundations/icons'
import { PatientPicker } from '@/components/patients/patient-picker'
import type { PatientOptions } from '@/components/patients/use-patient-options'
import { t } from '@/i18n'

type PatientComboboxFieldProps<Values extends FieldValues, Output> = {
  control: Control<Values, unknown, Output>
  /** The field that holds the patient's id, or null. */
  name: FieldPath<Values>
  patientSearch: PatientOptions
  onNewPatient: () => void
}

export const PatientComboboxField = <Values extends FieldValues, Output>({
  control,
  name,
  patientSearch,
  onNewPatient,
}: PatientComboboxFieldProps<Values, Output>) => (
  <FormField control={control} name={name} label={t('newVisit.patient.title')}>
    {({ value, onChange, ...field }) => (
      <div className="ph-no-capture flex items-center gap-2">
        <PatientPicker
          {...field}
          options={patientSearch}
          value={value === null ? '' : String(value)}
          onChange={(patientId) => onChange(Number(patientId))}
          onCreate={onNewPatient}
        />
        <IconButton
          variant="outline"
          icon={<Icons.Plus />}
          aria-label={t('newVisit.patient.newPatient')}
          onClick={onNewPatient}
        />
      </div>
    )}
  </FormField>
)
