import { z } from 'zod'
import { authorSchema, unread } from '@/config/backend/answers'
import { languageCodeSchema } from '@/services/visits/records'
import { LANGUAGE_CODE } from '@desktop/languages'

export const TEMPLATE_SCOPE = { PERSONAL: 'personal', TEAM: 'team', SYSTEM: 'system' } as const
export type TemplateScope = (typeof TEMPLATE_SCOPE)[keyof typeof TEMPLATE_SCOPE]

const templateSectionSchema = z.object({
  id: z.number(),
  name: z.string(),
  /** What the note writer shall put there. */
  instructions: z.string().nullable(),
  sortOrder: z.number(),
})
export type NoteTemplateSection = z.infer<typeof templateSectionSchema>

/** How a note is laid out: named sections in the order of their `sortOrder`. */
export const noteTemplateSchema = z.object({
  id: z.number(),
  name: z.string(),
  description: z.string().nullable(),
  /** Built into the product: nobody can change it. */
  isSystem: z.boolean(),
  scope: z.enum(TEMPLATE_SCOPE),
  author: authorSchema,
  sections: z.array(templateSectionSchema),
  updatedAt: z.string(),
  ...unread({ userId: z.number().nullable(), createdAt: z.string() }),
})
export type NoteTemplate = z.infer<typeof noteTemplateSchema>

/** A template proposed from an example, not stored yet. */
export const templateDraftSchema = z.object({
  name: z.string(),
  description: z.string().nullable(),
  sections: z.array(templateSectionSchema.omit({ id: true })),
})
export type TemplateDraft = z.infer<typeof templateDraftSchema>

/** An invented note laid out by a template. */
export const templatePreviewSchema = z.object({
  sections: z.array(z.object({ name: z.string(), content: z.string(), sortOrder: z.number() })),
  outputLanguage: languageCodeSchema.catch(LANGUAGE_CODE.English),
})
export type TemplatePreview = z.infer<typeof templatePreviewSchema>

/** A mode that the user saved in the sibling chat product. */
export const sorvantaModeSchema = z.object({
  id: z.number(),
  name: z.string(),
  isForTeam: z.boolean(),
  /** Files stay behind when the mode is imported. */
  hasFiles: z.boolean(),
})
export type SorvantaMode = z.infer<typeof sorvantaModeSchema>

/** Stands for "no template" wherever a note format is chosen by a text; every other value is a template's id. */
export const ENHANCED_NOTE_FORMAT = 'enhanced'

export const isTeamTemplate = ({ scope }: Pick<NoteTemplate, 'scope'>) => scope === TEMPLATE_SCOPE.TEAM

export function groupTemplatesByScope<Template extends Pick<NoteTemplate, 'scope'>>(
  templates: readonly Template[],
): Record<TemplateScope, Template[]> {
  const of = (scope: TemplateScope) => templates.filter((template) => template.scope === scope)
  return { personal: of('personal'), team: of('team'), system: of('system') }
}
