/*
 * Creates a patient, or edits the name and day of birth of one, in a dialog. The outer component
 * owns the two mutations and closes the dialog after a success; the inner form holds the typed
 * values and shows failures. A submit passes the edited and the shown values up to `save`, whose
 * rejection comes back to the form. Whether a `patient` was given decides the mutation, the texts
 * and which failures are told apart.
 */
import { Button } from '@/components/kit/actions/button'
import { DatePicker } from '@/components/kit/dates/date-picker'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'
import { useNewerValues } from '@/components/kit/forms/use-newer-values'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { isRateLimited } from '@/config/backend/api'
import { applyBackendFieldErrors } from '@/config/forms/form-errors'
import { NAME_MAX_LENGTH } from '@/config/forms/form-fields'
import { failureText } from '@/config/queries/own-change'
import { t } from '@/i18n'
import {
  areNamesakesUnknown,
  isPatientAlreadyInTeamError,
  patientInputSchema,
  useCreatePatient,
  useUpdatePatient,
  type Patient,
  type PatientInput,
} from '@/services/patients'
import { useClinicPatientAccess, useClinicTeam } from '@/services/teams'
import { useWeekStartsOn } from '@/services/users'
import { useEditTrail } from './edit-trail'

type PatientFormDialogProps = {
  open: boolean
  onClose: () => void
  /** Without one, a patient is created. */
  patient?: Patient
  /** What is already known of a new patient. */
  prefill?: Partial<PatientInput>
  /**
   * Called after `onClose`, and only for a created patient, not after an edit.
   */
  onPatientCreated?: (patient: Patient) => void
}

/**
 * A prefill is spread over these values, so a partial one still gives a whole form: `{ firstName:
 * 'Zora' }` leaves `lastName` empty and `dateOfBirth` null.
 */
const EMPTY_PATIENT_FORM: PatientInput = { firstName: '', lastName: '', dateOfBirth: null }

/**
 * Picks just the fields that the form edits. The result is a new object at each render of the
 * dialog, even when the patient is the same.
 */
const toForm = ({ firstName, lastName, dateOfBirth }: Patient): PatientInput => ({
  firstName,
  lastName,
  dateOfBirth,
})

/** The one place where patients are created, and where their names and days of birth are changed. */
export function PatientFormDialog({
  open,
  onClose,
  patient,
  prefill,
  onPatientCreated,
}: PatientFormDialogProps) {
  const create = useCreatePatient()
  const update = useUpdatePatient()
  const editTrail = useEditTrail()(patient)
  // While either mutation runs, the dialog cannot be dismissed and Cancel is disabled, so that the
  // form is still there to show a failure.
  const isSaving = create.isPending || update.isPending

  // A failed mutation rejects before `onClose` is reached: the dialog stays open with what was
  // typed, and the form's `catch` shows why.
  async function save(edited: PatientInput, shown: PatientInput) {
    // An update is turned into null, which keeps `onPatientCreated` from being called below. It
    // sends the shown values along with the edited ones.
    const created = patient
      ? await update.mutateAsync({ place: patient.id, edit: { shown, edited } }).then(() => null)
      : await create.mutateAsync(edited)
    onClose()
    if (created) onPatientCreated?.(created)
  }

  // Without an edit trail no description is rendered, so `aria-describedby` is explicitly unset
  // rather than pointing at nothing.
  return (
    <Dialog.Root open={open} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Content isDismissible={!isSaving} {...(!editTrail && { 'aria-describedby': undefined })}>
        <Dialog.Header>
          <Dialog.Title>{t(patient ? 'patients.edit.title' : 'patients.create.title')}</Dialog.Title>
          {editTrail && <Dialog.Description>{editTrail}</Dialog.Description>}
        </Dialog.Header>
        <PatientForm
          isNew={!patient}
          values={patient ? toForm(patient) : { ...EMPTY_PATIENT_FORM, ...prefill }}
          save={save}
          isSaving={isSaving}
          onClose={onClose}
        />
      </Dialog.Content>
    </Dialog.Root>
  )
}

type PatientFormProps = {
  isNew: boolean
  values: PatientInput
  save: (edited: PatientInput, shown: PatientInput) => Promise<void>
  isSaving: boolean
  onClose: () => void
}

function PatientForm({ isNew, values, save, isSaving, onClose }: PatientFormProps) {
  const weekStartsOn = useWeekStartsOn()
  const form = useSchemaForm({ schema: patientInputSchema, defaultValues: values })
  // The dialog may get a newer patient while it is open, so the current values are handed over at
  // each render, not just as the defaults.
  useNewerValues(form, values)
  const { control } = form
  const texts = isNew ? 'patients.create' : 'patients.edit'

  // The two special cases concern creating alone and set an error on the form as a whole. They
  // come first because the last branch takes whatever is left, including errors that belong to
  // single fields.
  function showFailure(error: unknown, edited: PatientInput) {
    const failed = t('common.requestError')
    if (isNew && isPatientAlreadyInTeamError(error)) {
      form.setError('root', { message: t('patients.create.alreadyInTeam') })
    } else if (isNew && isRateLimited(error)) {
      form.setError('root', { message: t('patients.create.tooManyAttempts') })
    } else {
      // When it is unknown whether somebody of this name exists, a failed creation may have
      // succeeded after all, so the text is derived from the error. Otherwise, and for each edit,
      // the general request error is used.
      const mayBeThere = isNew && areNamesakesUnknown(edited)
      applyBackendFieldErrors(error, form, mayBeThere ? failureText(error, failed) : failed)
    }
  }

  // The form keeps an unknown day of birth as null while the picker works with an empty text, so
  // the value is converted in both directions. Days after today cannot be picked.
  return (
    <Form
      form={form}
      onSubmit={(edited, shown) => save(edited, shown).catch((error: unknown) => showFailure(error, edited))}
      footer={
        <Dialog.Footer>
          <Button variant="secondary" disabled={isSaving} onClick={onClose}>
            {t('buttons.cancel')}
          </Button>
          <Button type="submit" isLoading={isSaving}>
            {t(isSaving ? `${texts}.submitting` : `${texts}.submit`)}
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
      {isNew && <PatientVisibilityNote />}
    </Form>
  )
}

/**
 * Tells who in the team will see the new patient. It renders nothing until the team has loaded,
 * nor for a team without a name.
 */
function PatientVisibilityNote() {
  const { data: team } = useClinicTeam()
  const { data: access } = useClinicPatientAccess()
  if (!team?.name) return null
  // While the access setting is still loading this is false, so the wider visibility is claimed
  // only once it is known.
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
