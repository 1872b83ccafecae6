import { partialMatchKey } from '@tanstack/react-query'
import { subMonths } from 'date-fns'
import { z } from 'zod'
import { parsePaginated, readRecord, type Page, type ReadOptions } from '@/config/backend/answers'
import { apiClient, deleteRecord } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import type { HistoryList } from './medical-history'
import {
  patientChatFileSchema,
  patientSchema,
  type Patient,
  type PatientChatFile,
  type PatientInput,
  type PatientMemory,
} from './records'

export interface PatientListFilter {
  name?: string
  firstName?: string
  lastName?: string
  lastVisitAfter?: string
  visitsCountMin?: number
  visitsCountMax?: number
  /** On the user's own care teams. */
  mine?: boolean
  /** On nobody's care team. */
  unassigned?: boolean
}

export interface PatientListRequest {
  filter?: PatientListFilter
  page?: number
  perPage?: number
  sort?: string
}

/** Where "seen in the last twelve months" begins. */
export const twelveMonthsBefore = (date: Date) => subMonths(date, 12)

export const fetchPatient = (id: number, options?: ReadOptions): Promise<Patient> =>
  readRecord(patientSchema, apiClient.get(`patients/${id}`, options))

export async function fetchPatients(
  { filter, perPage, ...request }: PatientListRequest = {},
  options?: ReadOptions,
): Promise<Page<Patient>> {
  const params = { ...request, filter: filter && toFilterParams(filter), per_page: perPage }
  const { data } = await apiClient.get('patients', { ...options, params })
  return parsePaginated(patientSchema, data)
}

/** The backend reads a switch as on whenever it is there. */
const toFilterParams = ({ mine, unassigned, ...filter }: PatientListFilter) =>
  toSnakeCaseKeys({ ...filter, mine: mine ? 1 : undefined, unassigned: unassigned ? 1 : undefined })

export const fetchPatientChatFiles = (id: number, options?: ReadOptions): Promise<PatientChatFile[]> =>
  readRecord(z.array(patientChatFileSchema), apiClient.get(`patients/${id}/chat-files`, options))

const create = (patient: PatientInput): Promise<Patient> =>
  readRecord(patientSchema, apiClient.post('patients', toSnakeCaseKeys(patient)))

/** Nobody else has seen them yet, so there is no visit either. */
export async function findNewPatient({ firstName, lastName, dateOfBirth }: PatientInput) {
  const { data: namesakes } = await fetchPatients({ filter: { firstName, lastName } })
  const isNew = (patient: Patient) =>
    patient.firstName === firstName &&
    patient.lastName === lastName &&
    patient.dateOfBirth === dateOfBirth &&
    !patient.visitsCount
  return namesakes.find(isNew) ?? null
}

interface OfPatient<Body> {
  patientId: number
  data: Body
}

const update = ({ patientId, data }: OfPatient<Partial<PatientInput>>): Promise<Patient> =>
  readRecord(patientSchema, apiClient.put(`patients/${patientId}`, toSnakeCaseKeys(data)))

const updateMemory = ({ patientId, data }: OfPatient<PatientMemory>): Promise<Patient> =>
  readRecord(patientSchema, apiClient.put(`patients/${patientId}/memory`, data))

const deletePatient = (id: number) => deleteRecord(`patients/${id}`)

const addCareTeamMember = ({ patientId, data }: OfPatient<{ userId: number }>): Promise<Patient> =>
  readRecord(patientSchema, apiClient.post(`patients/${patientId}/care-team`, toSnakeCaseKeys(data)))

interface CareTeamRemoval {
  patientId: number
  userId: number
  /** The user leaves, and can then no longer open the patient. */
  losesAccess?: boolean
}

const removeCareTeamMember = ({ patientId, userId }: CareTeamRemoval) =>
  deleteRecord(`patients/${patientId}/care-team/${userId}`)

interface HistoryEntryPlace {
  patientId: number
  list: HistoryList
  /** Without one, the entry is new. */
  entryId?: number
}

const HISTORY_SEGMENT: Record<HistoryList, string> = {
  allergies: 'allergies',
  chronicConditions: 'chronic-conditions',
  hospitalizations: 'hospitalizations',
  medications: 'medications',
  referrals: 'referrals',
  surgeries: 'surgeries',
}

const historyPath = ({ patientId, list, entryId }: HistoryEntryPlace) =>
  ['patients', patientId, HISTORY_SEGMENT[list], entryId].filter((part) => part !== undefined).join('/')

type HistoryEntryChange = HistoryEntryPlace & { data: object }

async function saveHistoryEntry({ data, ...place }: HistoryEntryChange): Promise<void> {
  const method = place.entryId === undefined ? 'post' : 'put'
  await apiClient.request({ method, url: historyPath(place), data })
}

/** Undefined, as the answer to a save, when the record has the entry. */
export async function findHistoryEntry({ patientId, list, data }: HistoryEntryChange) {
  const { [list]: entries } = await fetchPatient(patientId)
  return entries.some((entry) => partialMatchKey([entry], [data])) ? undefined : null
}

const deleteHistoryEntry = (place: HistoryEntryPlace & { entryId: number }) =>
  deleteRecord(historyPath(place))

export const patientMutations = {
  addCareTeamMember,
  create,
  delete: deletePatient,
  deleteHistoryEntry,
  removeCareTeamMember,
  saveHistoryEntry,
  update,
  updateMemory,
}
