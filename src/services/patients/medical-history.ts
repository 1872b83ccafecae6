import { z } from 'zod'
import { asStored, authorSchema } from '@/config/backend/answers'
import { dateFieldSchema, notFutureDateSchema } from '@/config/forms/date-fields'
import { requiredTextSchema } from '@/config/forms/form-fields'

// The clinician's record of what came before the first visit. Each kind has an input form, which forms and
// requests carry, and a stored form, which takes more: an allergy must show also without its reaction.

/** Longest notes of a referral; its text box stops there. */
export const REFERRAL_NOTES_MAX_LENGTH = 1_000

export const REFERRAL_STATUS = { Pending: 'pending', Completed: 'completed' } as const

/** Who changed a record last, and when. */
export const editStampShape = { editedAt: z.string().nullish(), editedBy: authorSchema }

const storedShape = { id: z.number(), ...editStampShape }

type TextFields = Record<string, z.ZodType<string | null>>

/** An older backend may lack some of them. */
export function storedFields<Fields extends TextFields>(form: z.ZodObject<Fields>): Fields {
  const fields = Object.entries(form.shape).map(([name, field]) => [name, asStored(field)])
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the same fields
  return Object.fromEntries(fields) as Fields
}

const stored = <Fields extends TextFields>(form: z.ZodObject<Fields>) =>
  z.object({ ...storedFields(form), ...storedShape })

export const allergyInputSchema = z.object({ reaction: requiredTextSchema, substance: requiredTextSchema })
export const allergySchema = stored(allergyInputSchema)

export const chronicConditionInputSchema = z.object({ name: requiredTextSchema })
export const chronicConditionSchema = stored(chronicConditionInputSchema)

export const hospitalizationInputSchema = z.object({
  date: notFutureDateSchema,
  facility: requiredTextSchema,
  outcome: requiredTextSchema,
  reason: requiredTextSchema,
})
export const hospitalizationSchema = stored(hospitalizationInputSchema)

export const medicationInputSchema = z.object({
  dosage: requiredTextSchema,
  frequency: requiredTextSchema,
  name: requiredTextSchema,
})
export const medicationSchema = stored(medicationInputSchema)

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
export const patientReferralSchema = stored(patientReferralInputSchema)

export const surgeryInputSchema = z.object({
  date: notFutureDateSchema,
  facility: requiredTextSchema,
  outcome: requiredTextSchema,
  procedure: requiredTextSchema,
})
export const surgerySchema = stored(surgeryInputSchema)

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
