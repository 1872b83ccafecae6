import { z } from 'zod'
import { unread } from '@/config/backend/answers'
import { LANGUAGE_CODE } from '@desktop/languages'
import { languageCodeSchema, noteSectionSchema, noteSectionsSchema } from '@/services/visits/records'

const NOTE_KIND = { Medical: 'medical', NonMedical: 'non_medical' } as const
const MEETING_TYPE = { Business: 'business', Generic: 'generic' } as const

/** A note as it comes back from a write. Visits carry it as `Note`. */
export const noteRecordSchema = z.object({
  id: z.number(),
  templateName: z.string().nullish(),
  sections: noteSectionsSchema,
  /** HTML of a tailored note. */
  body: z.string().nullish(),
  outputLanguage: languageCodeSchema.catch(LANGUAGE_CODE.English),
  noteKind: z.enum(NOTE_KIND).nullish(),
  meetingType: z.enum(MEETING_TYPE).nullish(),
  /** The template is null for a tailored note. */
  ...unread({ noteTemplateId: z.number().nullable(), createdAt: z.string() }),
})
export type NoteRecord = z.infer<typeof noteRecordSchema>

/** Edited and shown as one text, not as sections. */
export const isTailoredNote = (note: { body?: string | null; noteTemplateId?: number | null }) =>
  note.body != null || note.noteTemplateId == null

export const NOTE_EDIT_OP = { Replace: 'replace', Delete: 'delete', InsertAfter: 'insert_after' } as const

/** A change that the AI proposes for one block of a note. */
export const noteEditSchema = z.object({
  id: z.string(),
  blockId: z.string(),
  op: z.enum(NOTE_EDIT_OP),
  /** The block's new content; null for a deletion. */
  text: z.string().nullable(),
  /** The instructions that asked for it. */
  ...unread({ annotationIds: z.array(z.string()) }),
})
export type NoteEdit = z.infer<typeof noteEditSchema>

const REVISION_SOURCE = {
  Generated: 'generated',
  Manual: 'manual',
  AiEdit: 'ai_edit',
  Restore: 'restore',
  Translated: 'translated',
} as const

export const noteRevisionSchema = z.object({
  id: z.number(),
  /** Counts the revisions of the note. */
  number: z.number(),
  source: z.enum(REVISION_SOURCE),
  instructions: z.array(z.string()).nullish(),
  authorName: z.string().nullish(),
  restoredFromRevisionId: z.number().nullish(),
  createdAt: z.string(),
})
export type NoteRevision = z.infer<typeof noteRevisionSchema>

export const noteRevisionDetailSchema = noteRevisionSchema.extend({
  sections: z.array(noteSectionSchema.omit({ sortOrder: true })).nullish(),
  body: z.string().nullish(),
})
export type NoteRevisionDetail = z.infer<typeof noteRevisionDetailSchema>
