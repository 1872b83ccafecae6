import { zodResolver } from '@hookform/resolvers/zod'
import { useId, type ReactNode } from 'react'
import { Controller, useForm } from 'react-hook-form'
import { Button } from '@/components/kit/actions/button'
import { DatePicker } from '@/components/kit/dates/date-picker'
import { Dialog } from '@/components/kit/overlays/dialog'
import { FormError } from '@/components/kit/forms/form-error'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'
import { Label } from '@/components/kit/forms/label'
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
  const form = useForm<PatientInput>({
    resolver: zodResolver(patientInputSchema),
    defaultValues: { firstName: '', lastName: '', dateOfBirth: null, ...prefill },
  })
  const { control, register, handleSubmit, setError } = form
  const { errors } = form.formState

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
    <form
      noValidate
      className="flex flex-col gap-4"
      onSubmit={(event) => {
        // The form may stand inside another one, which React would submit as well.
        event.stopPropagation()
        void handleSubmit(save)(event)
      }}
    >
      {(['firstName', 'lastName'] as const).map((name) => (
        <Field key={name} label={t(`patients.create.${name}`)} isRequired error={errors[name]?.message}>
          {(id) => (
            <Input
              id={id}
              maxLength={NAME_MAX_LENGTH}
              aria-invalid={errors[name] !== undefined}
              {...register(name)}
            />
          )}
        </Field>
      ))}
      <Controller
        control={control}
        name="dateOfBirth"
        render={({ field }) => (
          <Field label={t('patients.create.dateOfBirth')} error={errors.dateOfBirth?.message}>
            {(id) => (
              <DatePicker
                id={id}
                ref={field.ref}
                value={field.value ?? ''}
                onChange={(day) => field.onChange(day || null)}
                onBlur={field.onBlur}
                isInvalid={errors.dateOfBirth !== undefined}
                disabledDays={{ after: new Date() }}
                captionLayout="dropdown"
                weekStartsOn={weekStartsOn}
              />
            )}
          </Field>
        )}
      />
      <FormError errorMessage={errors.root?.message} />
      <PatientVisibilityNote />
      <Dialog.Footer>
        <Button variant="secondary" disabled={isSaving} onClick={onClose}>
          {t('buttons.cancel')}
        </Button>
        <Button type="submit" isLoading={isSaving}>
          {t(isSaving ? 'patients.create.submitting' : 'patients.create.submit')}
        </Button>
      </Dialog.Footer>
    </form>
  )
}

type FieldProps = { label: string; isRequired?: boolean; error?: string; children: (id: string) => ReactNode }

function Field({ label, isRequired, error, children }: FieldProps) {
  const id = useId()
  return (
    <div className="grid gap-1.5">
      <Label htmlFor={id} isRequired={isRequired}>
        {label}
      </Label>
      {children(id)}
      <FormError errorMessage={error} />
    </div>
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
