import { z } from 'zod'
import { listOf, timeSchema } from '@/config/backend/answers'
import { calendarEventSchema } from '@/services/google-calendar/records'
import { formatPatientName } from '@/services/patients/records'
import { visitSchema } from '../visit'

// What is coming up: scheduled visits, and events of the connected calendar that can become one.

/** Appointments that began up to this long ago can still be started. */
export const APPOINTMENT_GRACE_MINUTES = 60

export const UPCOMING_APPOINTMENT_SOURCE = { Visit: 'visit', Calendar: 'calendar' } as const

export const appointmentSchema = z.discriminatedUnion('source', [
  z.object({
    source: z.literal(UPCOMING_APPOINTMENT_SOURCE.Visit),
    id: z.string(),
    title: z.string().nullable(),
    startAt: timeSchema,
    endAt: timeSchema.nullable().catch(null),
    visit: visitSchema,
  }),
  calendarEventSchema.extend({ source: z.literal(UPCOMING_APPOINTMENT_SOURCE.Calendar) }),
])
export type Appointment = z.infer<typeof appointmentSchema>

/** What the clinician knows a scheduled visit by. */
export const nameOfScheduledVisit = ({ title, visit }: Extract<Appointment, { source: 'visit' }>) =>
  title || formatPatientName(visit.patient) || null

export const upcomingAppointmentsSchema = z.object({
  appointments: listOf(appointmentSchema),
  /** The calendar provider did not answer, so only visits are listed. */
  calendarUnreachable: z.boolean().default(false),
})
export type UpcomingAppointments = z.infer<typeof upcomingAppointmentsSchema>
