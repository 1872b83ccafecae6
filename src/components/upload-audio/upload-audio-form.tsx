import { useState } from 'react'
import { useWatch } from 'react-hook-form'
import { Button } from '@/components/kit/actions/button'
import { Form } from '@/components/kit/forms/form'
import { Dialog } from '@/components/kit/overlays/dialog'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { getPatientCreateOption, usePatientOptions } from '@/components/patients/use-patient-options'
import { PatientComboboxField } from '@/components/schedule/patient-combobox-field'
import { VisitDateField, VisitStartTimeField } from '@/components/schedule/schedule-time-fields'
import { t } from '@/i18n'
import {
  trackRecordingUploadRejected,
  useAudioFileCheck,
  useCreateVisitAndUpload,
} from '@/services/audio-upload'
import type { ParticipantMode, UploadAudioForm as UploadAudioValues } from '@/services/visits'
import { AudioFileField } from './audio-file-field'
import { RecordingKindField } from './recording-kind-field'
import { showRefusedFields, useUploadAudioForm } from './use-upload-audio-form'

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
  const form = useUploadAudioForm(patientId)
  const { control, setValue, setError } = form
  const patientSearch = usePatientOptions(useWatch({ control, name: 'patientId' }) ?? undefined)

  async function upload(values: UploadAudioValues) {
    const { file, check } = choice
    if (!file || !check?.isValid || isUploading) return
    onUploadingChange(true)
    try {
      const { durationSeconds, extension } = check
      await createVisitAndUpload({ ...values, participantMode, file, durationSeconds, extension })
      onUploaded()
    } catch (error) {
      if (!showRefusedFields(error, setError)) choice.showRequestError(error)
    } finally {
      onUploadingChange(false)
    }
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
        <RecordingKindField control={control} />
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
