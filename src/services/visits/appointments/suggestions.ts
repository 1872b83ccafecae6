import { z } from 'zod'

// What the backend guesses about a visit: whose it is, and which calendar event it belongs to.

export const PATIENT_SUGGESTION_SOURCE = {
  /** A guest of the calendar event. */
  Guest: 'guest',
  Title: 'title',
  Transcript: 'transcript',
  PersonalNotes: 'personal_notes',
} as const
const suggestionSourceSchema = z.enum(PATIENT_SUGGESTION_SOURCE)

export const patientSuggestionSchema = z.object({
  candidates: z
    .array(
      z.object({
        patientId: z.number(),
        firstName: z.string(),
        lastName: z.string(),
        dateOfBirth: z.string().nullish(),
        source: suggestionSourceSchema,
        evidence: z.string().nullish(),
      }),
    )
    .nullish(),
  /** The visit names somebody who has no record yet. */
  newPatient: z.object({ source: suggestionSourceSchema }).nullish(),
  /** The backend is still working it out. */
  pending: z.boolean().default(false),
})
export type PatientSuggestion = z.infer<typeof patientSuggestionSchema>

export const calendarEventSuggestionSchema = z.object({
  candidates: z
    .array(
      z.object({
        externalCalendarId: z.string(),
        externalEventId: z.string(),
        title: z.string().nullish(),
        startAt: z.string(),
        endAt: z.string(),
      }),
    )
    .nullish(),
})
export type CalendarEventSuggestion = z.infer<typeof calendarEventSuggestionSchema>

export const linkedCalendarEventSchema = z.object({
  isAvailable: z.boolean(),
  title: z.string().nullish(),
  startAt: z.string().nullish(),
  endAt: z.string().nullish(),
})
export type LinkedCalendarEvent = z.infer<typeof linkedCalendarEventSchema>
