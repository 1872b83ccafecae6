import { useEffect, useEffectEvent, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Label } from '@/components/kit/forms/label'
import { RadioGroup } from '@/components/kit/forms/radio-group'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Dialog } from '@/components/kit/overlays/dialog'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { getPatientCreateOption, usePatientOptions } from '@/components/patients/use-patient-options'
import { PatientComboboxField } from '@/components/schedule/patient-combobox-field'
import { VisitDateField, VisitStartTimeField } from '@/components/schedule/schedule-time-fields'
import { getBackendFieldErrors } from '@/config/forms/form-errors'
import { t } from '@/i18n'
import {
  trackRecordingUploadRejected,
  useAudioFileCheck,
  useCreateVisitAndUpload,
} from '@/services/audio-upload'
import {
  RECORDING_KIND,
  uploadAudioFormSchema,
  type ParticipantMode,
  type UploadAudioForm as UploadAudioValues,
} from '@/services/visits'
import { AudioFileField } from './audio-file-field'

type UploadAudioFormProps = {
  participantMode: ParticipantMode
  patientId?: number
  /** Known to the dialog, which stays open for it: a failure is told here. */
  isUploading: boolean
  onUploadingChange: (isUploading: boolean) => void
  onUploaded: () => void
}

export function UploadAudioForm({
  participantMode,
  patientId,
  isUploading,
  onUploadingChange,
  onUploaded,
}: UploadAudioFormProps) {
  const choice = useAudioFileCheck()
  const createVisitAndUpload = useCreateVisitAndUpload()
  const [today] = useState(() => new Date())
  const [isCreatingPatient, setCreatingPatient] = useState(false)
  const form = useSchemaForm({
    schema: uploadAudioFormSchema,
    defaultValues: {
      recordingKind: RECORDING_KIND.Conversation,
      patientId: patientId ?? null,
      date: '',
      time: '',
    },
    mode: 'onTouched',
  })
  const { control, setValue, setError } = form

  // A time that was in the future may be fine on another day.
  const date = form.watch('date')
  const checkTimeAgain = useEffectEvent((day: string) => {
    if (day && form.getFieldState('time').invalid) void form.trigger('time')
  })
  useEffect(() => checkTimeAgain(date), [date])

  const patientSearch = usePatientOptions(form.watch('patientId') ?? undefined)

  async function upload(values: UploadAudioValues) {
    const { file, check } = choice
    if (!file || !check?.isValid || isUploading) return
    onUploadingChange(true)
    try {
      const { durationSeconds, extension } = check
      await createVisitAndUpload({ ...values, participantMode, file, durationSeconds, extension })
      onUploaded()
    } catch (error) {
      showFailure(error)
    } finally {
      onUploadingChange(false)
    }
  }

  function showFailure(error: unknown) {
    const fields = getBackendFieldErrors(error)
    const [dateMessage] = fields.start_date ?? fields.end_date ?? []
    const [patientMessage] = fields.patient_id ?? []
    if (dateMessage) setError('date', { message: dateMessage })
    if (patientMessage) setError('patientId', { message: patientMessage })
    if (!dateMessage && !patientMessage) choice.showRequestError(error)
  }

  return (
    <>
      <Form
        form={form}
        onSubmit={upload}
        footer={
          <Dialog.Footer>
            <Button
              type="submit"
              disabled={choice.isChecking}
              isLoading={isUploading}
              // The file is no field of the form, and says by itself that it is missing.
              onClick={() => {
                choice.markSubmitted()
                const { date, time } = form.getValues()
                if (Date.parse(`${date}T${time}`) > Date.now()) trackRecordingUploadRejected('future_date')
              }}
            >
              {t('uploadAudio.submit')}
            </Button>
          </Dialog.Footer>
        }
      >
        <AudioFileField choice={choice} />
        <FormField control={control} name="recordingKind" label={t('uploadAudio.recordingKind.label')}>
          {({ value, onChange, ...field }) => (
            <RadioGroup.Root {...field} value={value} onValueChange={onChange} className="flex-row gap-6">
              {Object.values(RECORDING_KIND).map((kind) => (
                <span key={kind} className="flex items-center gap-2">
                  <RadioGroup.Item id={`recording-${kind}`} value={kind}>
                    <RadioGroup.Indicator />
                  </RadioGroup.Item>
                  <Label htmlFor={`recording-${kind}`}>{t(`uploadAudio.recordingKind.${kind}`)}</Label>
                </span>
              ))}
            </RadioGroup.Root>
          )}
        </FormField>
        <PatientComboboxField
          control={control}
          name="patientId"
          patientSearch={patientSearch}
          onNewPatient={() => setCreatingPatient(true)}
        />
        <div className="grid grid-cols-2 gap-3">
          <VisitDateField control={control} name="date" disabledDays={{ after: today }} />
          <VisitStartTimeField control={control} name="time" dateName="date" />
        </div>
      </Form>
      <PatientFormDialog
        open={isCreatingPatient}
        prefill={getPatientCreateOption(patientSearch.patientSearch).prefill}
        onClose={() => setCreatingPatient(false)}
        onPatientCreated={({ id }) => setValue('patientId', id, { shouldDirty: true })}
      />
    </>
  )
}
