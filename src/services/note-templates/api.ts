import { partialMatchKey } from '@tanstack/react-query'
import { z } from 'zod'
import { listOf, readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient, deleteRecord, REPEATABLE } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { saveEdit } from '@/config/forms/edits'
import { layTemplate } from './lay-template'
import {
  noteTemplateSchema,
  TEMPLATE_SCOPE,
  sorvantaModeSchema,
  templateDraftSchema,
  templatePreviewSchema,
  type NoteTemplate,
  type SorvantaMode,
  type TemplateDraft,
  type TemplatePreview,
} from './records'

export interface TemplateSectionInput {
  /** Of a stored section. Without it the section is new. */
  id?: number
  name: string
  instructions: string | null
  /** From 1. */
  sortOrder: number
}

export interface TemplateInput {
  name: string
  description: string | null
  sections: TemplateSectionInput[]
}

export interface NewTemplateInput extends TemplateInput {
  /** The template is for everyone in the user's clinic. */
  team?: boolean
}

export interface TemplatePreviewInput {
  sections: { name: string; instructions?: string | null }[]
}

/** What a new template is made from. */
export type TemplateSource = { file: File } | { sourceText: string } | { sorvantaModeId: number }

export const fetchNoteTemplates = (options?: ReadOptions): Promise<NoteTemplate[]> =>
  readRecord(z.array(noteTemplateSchema), apiClient.get('note-templates', options))

export const fetchNoteTemplate = (id: number, options?: ReadOptions): Promise<NoteTemplate> =>
  readRecord(noteTemplateSchema, apiClient.get(`note-templates/${id}`, options))

export const fetchSorvantaModes = (options?: ReadOptions): Promise<SorvantaMode[]> =>
  readRecord(listOf(sorvantaModeSchema), apiClient.get('note-templates/sorvanta-modes', options))

const createTemplate = (template: NewTemplateInput): Promise<NoteTemplate> =>
  readRecord(noteTemplateSchema, apiClient.post('note-templates', toSnakeCaseKeys(template)))

export async function findNewTemplate({ team = false, ...template }: NewTemplateInput) {
  const scope = team ? TEMPLATE_SCOPE.TEAM : TEMPLATE_SCOPE.PERSONAL
  const templates = await fetchNoteTemplates()
  return templates.find((stored) => partialMatchKey([stored], [{ ...template, scope }])) ?? null
}

const updateTemplate = saveEdit({
  read: (id: number) => fetchNoteTemplate(id),
  lay: layTemplate,
  send: (id, template): Promise<NoteTemplate> =>
    readRecord(noteTemplateSchema, apiClient.put(`note-templates/${id}`, toSnakeCaseKeys(template))),
})

const deleteTemplate = (id: number) => deleteRecord(`note-templates/${id}`)

const moveTemplateToTeam = (id: number): Promise<NoteTemplate> =>
  readRecord(noteTemplateSchema, apiClient.post(`note-templates/${id}/team`, undefined, REPEATABLE))

const duplicateTemplate = (id: number): Promise<NoteTemplate> =>
  readRecord(noteTemplateSchema, apiClient.post(`note-templates/${id}/duplicate`))

/** The colleague gets a copy of their own. */
async function shareTemplate({ id, userId }: { id: number; userId: number }) {
  await apiClient.post(`note-templates/${id}/share`, { user_id: userId })
}

const draftTemplate = (source: TemplateSource): Promise<TemplateDraft> =>
  readRecord(templateDraftSchema, apiClient.post('note-templates/draft', draftBody(source)))

function draftBody(source: TemplateSource) {
  if ('sourceText' in source) return { source_text: source.sourceText }
  if ('sorvantaModeId' in source) return { sorvanta_mode_id: source.sorvantaModeId }
  const form = new FormData()
  form.append('file', source.file)
  return form
}

const previewTemplate = (template: TemplatePreviewInput): Promise<TemplatePreview> =>
  readRecord(templatePreviewSchema, apiClient.post('note-templates/preview', toSnakeCaseKeys(template)))

export const noteTemplatesApi = {
  createTemplate,
  updateTemplate,
  deleteTemplate,
  moveTemplateToTeam,
  duplicateTemplate,
  shareTemplate,
  draftTemplate,
  previewTemplate,
}
