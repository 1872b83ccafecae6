import { z } from 'zod'
import { parsePaginated, readRecord, type Page, type ReadOptions } from '@/config/backend/answers'
import { apiClient, deleteRecord, REPEATABLE } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { fetchVisit } from '@/services/visits'
import type { LanguageCode } from '@desktop/languages'
import {
  noteEditSchema,
  noteRecordSchema,
  noteRevisionDetailSchema,
  noteRevisionSchema,
  type NoteEdit,
  type NoteRecord,
  type NoteRevision,
  type NoteRevisionDetail,
} from './records'

const SAVE_TIMEOUT_MS = 20_000
const PROPOSE_TIMEOUT_MS = 120_000

export interface NoteAddress {
  visitId: number
  noteId: number
}

/** Puts the instructions that an edit followed into the note's history. */
export interface AiEditOrigin {
  instructions: string[]
  source: 'ai_edit'
}

export interface SectionContent {
  id: number
  content: string
}

interface NoteSectionsUpdate extends NoteAddress {
  /** The sections that change. */
  sections: SectionContent[]
  options?: AiEditOrigin
}

interface NoteBodyUpdate extends NoteAddress {
  /** HTML. */
  body: string
  options?: AiEditOrigin
}

export const ANNOTATION_TARGET = { Note: 'note', Fragment: 'fragment', Line: 'line' } as const
export type AnnotationTargetKind = (typeof ANNOTATION_TARGET)[keyof typeof ANNOTATION_TARGET]

/** The part of a block that a selection covers. */
export interface AnnotationQuote {
  blockId: string
  text: string
}

interface EditProposalRequest extends NoteAddress {
  annotations: {
    id: string
    instruction: string
    target: AnnotationTargetKind
    blockIds: string[]
    quotes?: AnnotationQuote[]
  }[]
  blocks: { id: string; section: string | null; text: string }[]
  language: LanguageCode
  noteKind: 'templated' | 'tailored'
}

export interface NoteRevisionAddress extends NoteAddress {
  revisionId: number
}

const addressOf = ({ visitId, noteId }: NoteAddress) => `visits/${visitId}/notes/${noteId}`

/** The editor looks itself after saves without an answer: they may still arrive. */
const SAVE = { timeout: SAVE_TIMEOUT_MS, isRepeatable: false }

const updateNoteSections = ({ sections, options, ...address }: NoteSectionsUpdate): Promise<NoteRecord> =>
  readRecord(noteRecordSchema, apiClient.put(addressOf(address), { sections, ...options }, SAVE))

const updateNoteBody = ({ body, options, ...address }: NoteBodyUpdate): Promise<NoteRecord> =>
  readRecord(noteRecordSchema, apiClient.put(addressOf(address), { body, ...options }, SAVE))

export async function saveNoteOnLeave(address: NoteAddress, change: object) {
  await apiClient.put(addressOf(address), change, { outlastsPage: true })
}

async function proposeEdits({ visitId, noteId, ...proposal }: EditProposalRequest): Promise<NoteEdit[]> {
  const path = `${addressOf({ visitId, noteId })}/edits`
  const answer = apiClient.post(path, toSnakeCaseKeys(proposal), { timeout: PROPOSE_TIMEOUT_MS })
  const { edits } = await readRecord(z.object({ edits: z.array(noteEditSchema) }), answer)
  return edits
}

const restoreRevision = ({ revisionId, ...address }: NoteRevisionAddress): Promise<NoteRecord> =>
  readRecord(
    noteRecordSchema,
    apiClient.post(`${addressOf(address)}/revisions/${revisionId}/restore`, undefined, REPEATABLE),
  )

type Translation = NoteAddress & { outputLanguage: LanguageCode }

const translateNote = ({ outputLanguage, ...address }: Translation): Promise<NoteRecord> =>
  readRecord(
    noteRecordSchema,
    apiClient.post(`${addressOf(address)}/translate`, { output_language: outputLanguage }),
  )

export async function findTranslatedNote({ visitId, noteId, outputLanguage }: Translation) {
  const { notes } = await fetchVisit(visitId)
  return notes.find((note) => note.id === noteId && note.outputLanguage === outputLanguage) ?? null
}

const deleteNote = (address: NoteAddress) => deleteRecord(addressOf(address))

export const notesApi = {
  updateNoteSections,
  updateNoteBody,
  proposeEdits,
  restoreRevision,
  translateNote,
  deleteNote,
}

export async function fetchNoteRevisions(
  address: NoteAddress,
  page: number,
  options?: ReadOptions,
): Promise<Page<NoteRevision>> {
  const path = `${addressOf(address)}/revisions`
  const { data } = await apiClient.get(path, { ...options, params: { page } })
  return parsePaginated(noteRevisionSchema, data)
}

export const fetchNoteRevision = (
  { revisionId, ...address }: NoteRevisionAddress,
  options?: ReadOptions,
): Promise<NoteRevisionDetail> =>
  readRecord(
    noteRevisionDetailSchema,
    apiClient.get(`${addressOf(address)}/revisions/${revisionId}`, options),
  )
