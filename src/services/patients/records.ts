import { z } from 'zod'
import { asStored, authorSchema, fileNameSchema, fittingItems, userRefSchema } from '@/config/backend/answers'
import { dateFieldSchema, notFutureDateSchema } from '@/config/forms/date-fields'
import { requiredTextSchema } from '@/config/forms/form-fields'
import { t } from '@/i18n'
import {
  allergySchema,
  chronicConditionSchema,
  editStampShape,
  hospitalizationSchema,
  medicationSchema,
  patientReferralSchema,
  storedFields,
  surgerySchema,
} from './medical-history'

export const patientInputSchema = z.object({
  firstName: requiredTextSchema,
  lastName: requiredTextSchema,
  dateOfBirth: notFutureDateSchema.nullable(),
})
export type PatientInput = z.infer<typeof patientInputSchema>

export const storedNameSchema = z.string().trim().catch('')

export const patientSchema = z.object({
  ...storedFields(patientInputSchema),
  id: z.number(),
  firstName: requiredTextSchema,
  /** Some people have one name. */
  lastName: storedNameSchema,
  /** May lie ahead where it is still the day before. */
  dateOfBirth: asStored(dateFieldSchema.nullable()).transform((day) => day || null),
  /** Free text that the assistant keeps about the patient. */
  memory: z.string().nullish(),
  lastVisit: z.string().nullish(),
  visitsCount: z.number().optional(),
  isEnabled: z.boolean().default(true),
  createdBy: authorSchema,
  /** Whether the creator still belongs to the clinic's team. */
  createdByIsMember: z.boolean().optional(),
  careTeam: fittingItems(userRefSchema).nullish(),
  allergies: z.array(allergySchema).default([]),
  chronicConditions: z.array(chronicConditionSchema).default([]),
  hospitalizations: z.array(hospitalizationSchema).default([]),
  medications: z.array(medicationSchema).default([]),
  referrals: z.array(patientReferralSchema).default([]),
  surgeries: z.array(surgerySchema).default([]),
  ...editStampShape,
})
export type Patient = z.infer<typeof patientSchema>

/** A file attached in one of the patient's chats. */
export const patientChatFileSchema = z.object({
  id: z.string(),
  name: fileNameSchema.nullish(),
  mimeType: z.string().nullish(),
  size: z.number().nullish(),
  chatId: z.number(),
  chatTitle: z.string().nullish(),
  createdAt: z.string(),
})
export type PatientChatFile = z.infer<typeof patientChatFileSchema>

export const formatPatientName = (patient: Pick<Patient, 'firstName' | 'lastName'> | null | undefined) =>
  patient ? `${patient.firstName} ${patient.lastName}`.trim() || t('patients.unnamed') : null
