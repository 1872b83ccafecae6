import { z } from 'zod'
import { authorSchema } from '@/config/backend/answers'
import { LANGUAGE_CODE } from '@desktop/languages'
import { languageCodeSchema } from './transcript/transcript'

export const noteSectionSchema = z.object({
  id: z.number(),
  name: z.string().catch(''),
  content: z
    .string()
    .nullable()
    .transform((content) => content ?? ''),
  sortOrder: z.number(),
})
/** Older notes that are one text have none. */
export const noteSectionsSchema = z
  .array(noteSectionSchema)
  .nullish()
  .transform((sections) => sections ?? [])
export type NoteSection = z.infer<typeof noteSectionSchema>

/** A clinical note as a visit carries it. */
export const noteSchema = z.object({
  id: z.number(),
  author: authorSchema,
  noteTemplateId: z.number().nullable(),
  templateName: z.string().nullish(),
  sections: noteSectionsSchema,
  /** HTML, in place of sections. */
  body: z.string().nullish(),
  wordCount: z.number().optional(),
  outputLanguage: languageCodeSchema.catch(LANGUAGE_CODE.English),
  isRated: z.boolean().catch(false),
  createdAt: z.string(),
})
export type Note = z.infer<typeof noteSchema>
