import { z } from 'zod'
import { notPastDateSchema } from '@/config/forms/date-fields'
import { NAME_MAX_LENGTH } from '@/config/forms/form-fields'
import { t } from '@/i18n'
import { participantModeSchema } from './visit'
import { visitTypeSchema } from './visit-type'

export const visitTitleFormSchema = z.object({
  name: z
    .string()
    .max(NAME_MAX_LENGTH, {
      error: () => t('form.errors.maxLength', { field: t('visits.sessionTitle'), length: NAME_MAX_LENGTH }),
    })
    .nullable(),
})

export const rescheduleVisitFormSchema = (initialDate?: string) =>
  z.object({
    date: notPastDateSchema(initialDate),
    time: z.string().min(1, { error: () => t('newVisit.validation.timeRequired') }),
    /** In minutes. */
    duration: z.number(),
    name: z.string().max(NAME_MAX_LENGTH),
  })

export const scheduleVisitFormSchema = (initialDate?: string) =>
  rescheduleVisitFormSchema(initialDate).extend({
    visitType: visitTypeSchema.nullable(),
    participantMode: participantModeSchema,
    patientId: z.int().nullable(),
  })
export type ScheduleVisitForm = z.infer<ReturnType<typeof scheduleVisitFormSchema>>

/** What an uploaded audio file holds. */
export const RECORDING_KIND = { Conversation: 'conversation', Dictation: 'dictation' } as const

export const uploadAudioFormSchema = z
  .object({
    recordingKind: z.enum(RECORDING_KIND),
    patientId: z.int().nullable(),
    date: z.string().min(1, { error: () => t('uploadAudio.validation.dateRequired') }),
    time: z.string().min(1, { error: () => t('uploadAudio.validation.timeRequired') }),
  })
  // With one of the two missing this is no date, and no date is later than now.
  .refine(({ date, time }) => !(new Date(`${date}T${time}`).getTime() > Date.now()), {
    path: ['time'],
    error: () => t('uploadAudio.validation.future'),
  })
export type UploadAudioForm = z.infer<typeof uploadAudioFormSchema>
