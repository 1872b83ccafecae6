import type { CaptureMode } from '@/config/analytics/values'
import type { Source } from '@desktop/analytics-source'
import type { LanguageCode } from '@desktop/languages'
import type { RecordingInterruption } from './recording/interruptions'
import type { ParticipantMode, VisitStopReason } from './visit'
import type { VisitType } from './visit-type'
import type { VisitStatus } from './visit-status'
import type { TranscriptLine } from './transcript/transcript'

export interface NewVisitInput {
  name: string | null
  patientId: number | null
  visitType: VisitType | null
  participantMode?: ParticipantMode
  startDate: string
  endDate?: string
  /** Offer this length the next time. */
  rememberDuration?: boolean
  /** The calendar event that the visit is made from. */
  externalCalendarId?: string
  externalEventId?: string
}

/** Only what is given changes. */
export interface VisitChanges {
  name?: string | null
  status?: VisitStatus
  duration?: number
  noteTemplateId?: number | null
  patientId?: number | null
  visitType?: VisitType | null
  transcription?: TranscriptLine[]
  personalNotes?: string | null
  prepNotes?: string | null
  detectedLanguage?: LanguageCode
  recordingInterruptions?: RecordingInterruption[]
  startDate?: string
  endDate?: string
  stopReason?: VisitStopReason
  recordsAudio?: boolean
}

export interface VisitUpdate extends VisitChanges {
  id: number
  signal?: AbortSignal
}

/** What screens add for analytics; the backend never sees it. */
interface ClientOnly {
  analyticsSource?: Source
  captureMode?: CaptureMode
}

export type NewVisitRequest = NewVisitInput & ClientOnly
export type VisitUpdateRequest = VisitUpdate & ClientOnly

export interface VisitListFilter {
  status?: VisitStatus
  visitType?: VisitType
  startDate?: string
  endDate?: string
  patientId?: number
}

export interface VisitListRequest {
  filter?: VisitListFilter
  page?: number
  perPage?: number
  sort?: string
}

export interface VisitSearch {
  search?: string
  statuses?: VisitStatus[]
  hasPatient?: boolean
  startDate?: string
  endDate?: string
  page?: number
}

export interface VisitPeriod {
  startDate: string
  endDate: string
  timezone: string
}

export interface TrashedVisitsRequest {
  page?: number
  filter?: { search?: string }
}

export interface CalendarEventLink {
  externalCalendarId: string
  externalEventId: string
}
