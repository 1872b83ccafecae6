import { Button } from '@/components/kit/actions/button'
import { DatePicker } from '@/components/kit/dates/date-picker'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { applyBackendFieldErrors } from '@/config/forms/form-errors'
import { NAME_MAX_LENGTH } from '@/config/forms/form-fields'
import { t } from '@/i18n'
import {
  isPatientAlreadyInTeamError,
  isTooManyAttemptsError,
  patientInputSchema,
  useCreatePatient,
  type Patient,
  type PatientInput,
} from '@/services/patients'
import { useClinicPatientAccess, useClinicTeam } from '@/services/teams'
import { useWeekStartsOn } from '@/services/users'

type PatientFormDialogProps = {
  open: boolean
  onClose: () => void
  prefill?: Partial<PatientInput>
  onPatientCreated?: (patient: Patient) => void
}

const EMPTY_PATIENT_FORM: PatientInput = { firstName: '', lastName: '', dateOfBirth: null }

/** The one place where patients are created. */
export function PatientFormDialog({ open, ...form }: PatientFormDialogProps) {
  const { mutateAsync: createPatient, isPending } = useCreatePatient()
  return (
    <Dialog.Root open={open} onOpenChange={(isOpen) => !isOpen && form.onClose()}>
      <Dialog.Content isDismissible={!isPending} aria-describedby={undefined}>
        <Dialog.Header>
          <Dialog.Title>{t('patients.create.title')}</Dialog.Title>
        </Dialog.Header>
        <PatientForm {...form} createPatient={createPatient} isSaving={isPending} />
      </Dialog.Content>
    </Dialog.Root>
  )
}

type PatientFormProps = Omit<PatientFormDialogProps, 'open'> & {
  createPatient: (patient: PatientInput) => Promise<Patient>
  isSaving: boolean
}

function PatientForm({ prefill, onClose, onPatientCreated, createPatient, isSaving }: PatientFormProps) {
  const weekStartsOn = useWeekStartsOn()
  const form = useSchemaForm({
    schema: patientInputSchema,
    defaultValues: { ...EMPTY_PATIENT_FORM, ...prefill },
  })
  const { control, setError } = form

  async function save(values: PatientInput) {
    try {
      const patient = await createPatient(values)
      onClose()
      onPatientCreated?.(patient)
    } catch (error) {
      if (isPatientAlreadyInTeamError(error)) {
        setError('root', { message: t('patients.create.alreadyInTeam') })
      } else if (isTooManyAttemptsError(error)) {
        setError('root', { message: t('patients.create.tooManyAttempts') })
      } else applyBackendFieldErrors(error, form)
    }
  }

  return (
    <Form
      form={form}
      onSubmit={save}
      footer={
        <Dialog.Footer>
          <Button variant="secondary" disabled={isSaving} onClick={onClose}>
            {t('buttons.cancel')}
          </Button>
          <Button type="submit" isLoading={isSaving}>
            {t(isSaving ? 'patients.create.submitting' : 'patients.create.submit')}
          </Button>
        </Dialog.Footer>
      }
    >
      {(['firstName', 'lastName'] as const).map((name) => (
        <FormField key={name} control={control} name={name} label={t(`patients.create.${name}`)} isRequired>
          {(field) => <Input {...field} maxLength={NAME_MAX_LENGTH} />}
        </FormField>
      ))}
      <FormField control={control} name="dateOfBirth" label={t('patients.create.dateOfBirth')}>
        {(field) => (
          <DatePicker
            {...field}
            value={field.value ?? ''}
            onChange={(day) => field.onChange(day || null)}
            disabledDays={{ after: new Date() }}
            captionLayout="dropdown"
            weekStartsOn={weekStartsOn}
          />
        )}
      </FormField>
      <PatientVisibilityNote />
    </Form>
  )
}

function PatientVisibilityNote() {
  const { data: team } = useClinicTeam()
  const { data: access } = useClinicPatientAccess()
  if (!team?.name) return null
  const isSeenByAll = access?.cliniciansSeeEveryPatient === true
  return (
    <p className="flex items-start gap-2 text-sm text-base-foreground-muted">
      <Icons.Info className="mt-0.5 shrink-0" />
      {t(isSeenByAll ? 'patients.create.teamVisibilityEveryone' : 'patients.create.teamVisibility', {
        teamName: team.name,
      })}
    </p>
  )
}
