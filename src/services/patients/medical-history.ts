import { z } from 'zod'
import { userRefSchema } from '@/config/backend/answers'
import { dateFieldSchema, notFutureDateSchema } from '@/config/forms/date-fields'
import { requiredTextSchema } from '@/config/forms/form-fields'

// The clinician's record of what came before the first visit. Each kind has an input form, which forms and
// requests carry, and a stored form.

/** Longest notes of a referral; its text box stops there. */
export const REFERRAL_NOTES_MAX_LENGTH = 1_000

export const REFERRAL_STATUS = { Pending: 'pending', Completed: 'completed' } as const

/** Who changed a record last, and when. */
export const editStampShape = { editedAt: z.string().nullish(), editedBy: userRefSchema.nullish() }

const storedShape = { id: z.number(), ...editStampShape }
/** Somewhere it may be tomorrow already, so only forms refuse a day that lies ahead. */
const storedDayShape = { ...storedShape, date: dateFieldSchema }

export const allergyInputSchema = z.object({ reaction: requiredTextSchema, substance: requiredTextSchema })
export const allergySchema = allergyInputSchema.extend(storedShape)

export const chronicConditionInputSchema = z.object({ name: requiredTextSchema })
export const chronicConditionSchema = chronicConditionInputSchema.extend(storedShape)

export const hospitalizationInputSchema = z.object({
  date: notFutureDateSchema,
  facility: requiredTextSchema,
  outcome: requiredTextSchema,
  reason: requiredTextSchema,
})
export const hospitalizationSchema = hospitalizationInputSchema.extend(storedDayShape)

export const medicationInputSchema = z.object({
  dosage: requiredTextSchema,
  frequency: requiredTextSchema,
  name: requiredTextSchema,
})
export const medicationSchema = medicationInputSchema.extend(storedShape)

export const patientReferralInputSchema = z.object({
  /** May lie ahead. */
  date: dateFieldSchema,
  doctor: requiredTextSchema,
  specialty: requiredTextSchema,
  notes: z
    .string()
    .trim()
    .max(REFERRAL_NOTES_MAX_LENGTH)
    .nullable()
    .transform((notes) => notes || null),
  status: z.enum(REFERRAL_STATUS),
})
export const patientReferralSchema = patientReferralInputSchema.extend(storedShape)

export const surgeryInputSchema = z.object({
  date: notFutureDateSchema,
  facility: requiredTextSchema,
  outcome: requiredTextSchema,
  procedure: requiredTextSchema,
})
export const surgerySchema = surgeryInputSchema.extend(storedDayShape)

/** The lists of a patient's history, each with the form of its entries. */
export const HISTORY_FORMS = {
  allergies: allergyInputSchema,
  chronicConditions: chronicConditionInputSchema,
  hospitalizations: hospitalizationInputSchema,
  medications: medicationInputSchema,
  referrals: patientReferralInputSchema,
  surgeries: surgeryInputSchema,
}
export type HistoryList = keyof typeof HISTORY_FORMS
