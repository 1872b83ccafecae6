import { z } from 'zod'
import { unread } from '@/config/backend/answers'
import { NAME_MAX_LENGTH } from '@/config/forms/form-fields'

export const PROJECT_DESCRIPTION_MAX = 50_000

export const projectSchema = z.object({
  id: z.number(),
  name: z.string(),
  description: z.string().nullable(),
  /** What the assistant carries into every chat of the project. */
  memory: z.string().nullable(),
  ...unread({ archivedAt: z.string().nullable(), createdAt: z.string(), updatedAt: z.string() }),
})
export type Project = z.infer<typeof projectSchema>

export const projectFormSchema = z.object({
  name: z.string().trim().min(1).max(NAME_MAX_LENGTH),
  description: z
    .string()
    .trim()
    .max(PROJECT_DESCRIPTION_MAX)
    .nullable()
    .transform((description) => description || null),
})
export type ProjectInput = z.output<typeof projectFormSchema>
