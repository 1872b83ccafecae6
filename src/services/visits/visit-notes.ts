import { z } from 'zod'
import { userRefSchema } from '@/config/backend/answers'
import { LANGUAGE_CODE, languageCodeSchema } from './transcript/transcript'

export const noteSectionSchema = z.object({
  id: z.number(),
  name: z.string(),
  content: z.string(),
  sortOrder: z.number(),
})
export type NoteSection = z.infer<typeof noteSectionSchema>

/** A clinical note as a visit carries it. */
export const noteSchema = z.object({
  id: z.number(),
  author: userRefSchema.nullish(),
  noteTemplateId: z.number().nullable(),
  templateName: z.string().nullish(),
  sections: z.array(noteSectionSchema),
  /** HTML, in place of sections. */
  body: z.string().nullish(),
  wordCount: z.number().optional(),
  outputLanguage: languageCodeSchema.catch(LANGUAGE_CODE.English),
  isRated: z.boolean().catch(false),
  createdAt: z.string(),
})
export type Note = z.infer<typeof noteSchema>
