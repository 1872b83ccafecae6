import { useEffect, useEffectEvent } from 'react'
import { useWatch, type UseFormSetError } from 'react-hook-form'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { getBackendFieldErrors } from '@/config/forms/form-errors'
import { RECORDING_KIND, uploadAudioFormSchema, type UploadAudioForm } from '@/services/visits'

/** What has to be known of a recording beside its file. */
export function useUploadAudioForm(patientId: number | undefined) {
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

  // A time that was in the future may be fine on another day.
  const date = useWatch({ control: form.control, name: 'date' })
  const checkTimeAgain = useEffectEvent((day: string) => {
    if (day && form.getFieldState('time').invalid) void form.trigger('time')
  })
  useEffect(() => checkTimeAgain(date), [date])

  return form
}

/** Says at the fields why the upload was refused; false when it was for none of them. */
export function showRefusedFields(error: unknown, setError: UseFormSetError<UploadAudioForm>): boolean {
  const fields = getBackendFieldErrors(error)
  const [dateMessage] = fields.start_date ?? fields.end_date ?? []
  const [patientMessage] = fields.patient_id ?? []
  if (dateMessage) setError('date', { message: dateMessage })
  if (patientMessage) setError('patientId', { message: patientMessage })
  return Boolean(dateMessage || patientMessage)
}
