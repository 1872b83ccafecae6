import { partialMatchKey } from '@tanstack/react-query'
import {
  parsePaginated,
  readRecord,
  type Listed,
  type Page,
  type ReadOptions,
} from '@/config/backend/answers'
import { apiClient, deleteRecord, REPEATABLE, validateGone } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import type { Step } from '@/config/backend/own-request'
import { upcomingAppointmentsSchema } from './appointments/appointments'
import { completeVisitAudio } from './recording/audio-api'
import { isTranscriptionFailed } from './recording/transcription-progress'
import { activeVisitSchema, visitSchema, visitSummarySchema, type Visit } from './visit'
import { isDictationVisit } from './visit-type'
import type {
  NewVisitInput,
  NewVisitRequest,
  TrashedVisitsRequest,
  VisitListRequest,
  VisitPeriod,
  VisitSearch,
  VisitUpdate,
  VisitUpdateRequest,
} from './requests'
import {
  dismissCalendarEventSuggestion,
  dismissPatientSuggestion,
  linkCalendarEvent,
  unlinkCalendarEvent,
} from './appointments/suggestions-api'
import {
  transcriptContextPromptSchema,
  transcriptTokenSchema,
  type TranscriptContextPrompt,
  type TranscriptTurn,
} from './transcript/transcript'
import { visitDetailSchema, type VisitDetail } from './visit-detail'
import { readWholeRange } from './whole-range'

export const fetchVisit = (id: number, options?: ReadOptions): Promise<VisitDetail> =>
  readRecord(visitDetailSchema, apiClient.get(`visits/${id}`, options))

/** A whole range of days comes at once, everything else in pages. */
export type VisitList = Listed<Visit> & Partial<Page<Visit>>

export async function fetchVisits(
  { filter, ...request }: VisitListRequest = {},
  options?: ReadOptions,
): Promise<VisitList> {
  const params = { ...request, filter: toSnakeCaseKeys(filter) }
  const fetchPage = async (page = request.page) =>
    (await apiClient.get<unknown>('visits', { ...options, params: { ...params, page } })).data
  if (filter?.startDate && filter.endDate) return readWholeRange(fetchPage)
  return parsePaginated(visitSchema, await fetchPage())
}

export async function searchVisits(
  { search, statuses, hasPatient, startDate, endDate, page }: VisitSearch,
  options?: ReadOptions,
): Promise<Page<Visit>> {
  const filter = {
    search: search || undefined,
    status: statuses?.join(',') || undefined,
    has_patient: hasPatient,
    start_date: startDate,
    end_date: endDate,
  }
  const params = { filter, page, sort: '-start_date' }
  const { data } = await apiClient.get('visits', { ...options, params })
  return parsePaginated(visitSchema, data)
}

export async function fetchTrashedVisits(
  { page, filter }: TrashedVisitsRequest,
  options?: ReadOptions,
): Promise<Page<Visit>> {
  const params = { page, filter: { search: filter?.search || undefined } }
  const { data } = await apiClient.get('visits/trash', { ...options, params })
  return parsePaginated(visitSchema, data)
}

export const fetchVisitSummary = (period: VisitPeriod, options?: ReadOptions) =>
  readRecord(
    visitSummarySchema,
    apiClient.get('visits/summary', { ...options, params: toSnakeCaseKeys(period) }),
  )

/** Without limits the backend uses its own. */
export const fetchUpcomingAppointments = (
  limits: { graceMinutes?: number; windowHours?: number } = {},
  options?: ReadOptions,
) =>
  readRecord(
    upcomingAppointmentsSchema,
    apiClient.get('visits/upcoming-appointments', { ...options, params: toSnakeCaseKeys(limits) }),
  )

export const fetchActiveVisit = (options?: ReadOptions) =>
  readRecord(activeVisitSchema.nullable(), apiClient.get('visits/active', options))

/** A dictation has no participants. */
function createVisit({ participantMode, ...visit }: NewVisitInput): Promise<VisitDetail> {
  const body = { ...visit, participantMode: isDictationVisit(visit) ? undefined : participantMode }
  return readRecord(visitDetailSchema, apiClient.post('visits', toSnakeCaseKeys(body)))
}

/** Some fields of a request are for analytics only. */
export function updateVisit({
  id,
  signal,
  analyticsSource: _source,
  captureMode: _mode,
  ...changes
}: VisitUpdateRequest): Promise<VisitDetail> {
  const answer = apiClient.put(`visits/${id}`, toSnakeCaseKeys(changes), { signal })
  return readRecord(visitDetailSchema, answer)
}

const inUtc = (time: string) => new Date(time).toISOString()

/** The visit, if it says what it was to say. Some of a change can't be seen in it. */
export async function findChangedVisit({ id, signal, ...changes }: VisitUpdate) {
  const visit = await fetchVisit(id, { signal })
  // The backend may write a time in another way than it was sent.
  const stored = {
    ...visit,
    startDate: inUtc(visit.startDate),
    endDate: visit.endDate && inUtc(visit.endDate),
  }
  const visible = Object.entries(changes).filter(([name, value]) => name in visit && value !== undefined)
  return visible.length > 0 && partialMatchKey([stored], [Object.fromEntries(visible)]) ? visit : null
}

export async function updateVisitOnLeave({ id, ...changes }: Omit<VisitUpdate, 'signal'>): Promise<void> {
  await apiClient.put(`visits/${id}`, toSnakeCaseKeys(changes), { outlastsPage: true })
}

const deleteVisit = (id: number) => deleteRecord(`visits/${id}`)

async function trashVisit(id: number): Promise<void> {
  await apiClient.post(`visits/${id}/trash`, undefined, { ...REPEATABLE, validateStatus: validateGone })
}

async function restoreVisit(id: number): Promise<void> {
  await apiClient.post(`visits/${id}/restore`, undefined, REPEATABLE)
}

export const fetchTranscriptToken = (id: number, options?: ReadOptions) =>
  readRecord(transcriptTokenSchema, apiClient.post(`visits/${id}/transcript-token`, undefined, options))

/** What was said lately helps the speech service with what comes next. */
export const fetchTranscriptContextPrompt = (
  id: number,
  turns: readonly Pick<TranscriptTurn, 'speaker' | 'text' | 'timestamp'>[],
  options?: ReadOptions,
): Promise<TranscriptContextPrompt> => {
  const transcript = turns.map(({ speaker, text, timestamp }) => ({ speaker, text, timestamp }))
  return readRecord(
    transcriptContextPromptSchema,
    apiClient.post(`visits/${id}/transcript-context-prompt`, { transcript }, options),
  )
}

async function generateEnhancedTranscription(id: number): Promise<void> {
  await apiClient.post(`visits/${id}/enhanced-transcription`, undefined, REPEATABLE)
}

/**
 * After a failure. The page may not know yet that another device sends another file: to ask for the transcript now would
 * close that upload with what has arrived.
 */
async function transcribeAgain(id: number, step: Step): Promise<VisitDetail> {
  const visit = await step(() => fetchVisit(id))
  return isTranscriptionFailed(visit) ? step(() => completeVisitAudio(id)) : visit
}

/** Without what is for analytics only. */
export const createVisitRequest = ({
  analyticsSource: _source,
  captureMode: _mode,
  ...visit
}: NewVisitRequest) => createVisit(visit)

export const visitMutations = {
  create: createVisit,
  update: updateVisit,
  delete: deleteVisit,
  trash: trashVisit,
  restore: restoreVisit,
  generateEnhancedTranscription,
  completeVisitAudio,
  transcribeAgain,
  dismissPatientSuggestion,
  dismissCalendarEventSuggestion,
  linkCalendarEvent,
  unlinkCalendarEvent,
}
