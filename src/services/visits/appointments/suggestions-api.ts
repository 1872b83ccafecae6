import { readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient, REPEATABLE } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import type { CalendarEventLink } from '../requests'
import {
  calendarEventSuggestionSchema,
  linkedCalendarEventSchema,
  patientSuggestionSchema,
} from './suggestions'
import { visitDetailSchema, type VisitDetail } from '../visit-detail'

export const fetchPatientSuggestion = (id: number, options?: ReadOptions) =>
  readRecord(patientSuggestionSchema, apiClient.get(`visits/${id}/patient-suggestion`, options))

export async function dismissPatientSuggestion(id: number): Promise<void> {
  await apiClient.post(`visits/${id}/patient-suggestion/dismissal`, undefined, REPEATABLE)
}

export const fetchCalendarEventSuggestion = (id: number, options?: ReadOptions) =>
  readRecord(calendarEventSuggestionSchema, apiClient.get(`visits/${id}/calendar-event-suggestion`, options))

export async function dismissCalendarEventSuggestion(id: number): Promise<void> {
  await apiClient.post(`visits/${id}/calendar-event-suggestion/dismissal`, undefined, REPEATABLE)
}

export const fetchLinkedCalendarEvent = (id: number, options?: ReadOptions) =>
  readRecord(linkedCalendarEventSchema.nullable(), apiClient.get(`visits/${id}/calendar-event`, options))

export const linkCalendarEvent = ({
  id,
  ...event
}: CalendarEventLink & { id: number }): Promise<VisitDetail> =>
  readRecord(
    visitDetailSchema,
    apiClient.post(`visits/${id}/calendar-event`, toSnakeCaseKeys(event), REPEATABLE),
  )

export const unlinkCalendarEvent = (id: number): Promise<VisitDetail> =>
  readRecord(visitDetailSchema, apiClient.delete(`visits/${id}/calendar-event`))
