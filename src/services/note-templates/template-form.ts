import { z } from 'zod'
import { t } from '@/i18n'
import {
  NOTE_TEMPLATE_MAX_SECTIONS,
  SECTION_INSTRUCTIONS_MAX_LENGTH,
  TEMPLATE_DESCRIPTION_MAX_LENGTH,
  TEMPLATE_NAME_MAX_LENGTH,
} from './limits'

const tooLong = (field: string, length: number) => t('form.errors.maxLength', { field, length })

const nameSchema = (field: string) =>
  z
    .string()
    .min(1, t('form.errors.required', { field }))
    .max(TEMPLATE_NAME_MAX_LENGTH, tooLong(field, TEMPLATE_NAME_MAX_LENGTH))

const optionalTextSchema = (field: string, length: number) =>
  z.string().max(length, tooLong(field, length)).optional()

const sectionSchema = () =>
  z.object({
    /** Only a section that is stored already has one. */
    id: z.number().optional(),
    name: nameSchema(t('noteTemplates.fields.sectionName')),
    instructions: optionalTextSchema(t('noteTemplates.fields.instructions'), SECTION_INSTRUCTIONS_MAX_LENGTH),
  })

/** Built when its form is created, so that its messages are in the language of that moment. */
export const templateFormSchema = () =>
  z.object({
    name: nameSchema(t('noteTemplates.fields.name')),
    description: optionalTextSchema(t('noteTemplates.fields.description'), TEMPLATE_DESCRIPTION_MAX_LENGTH),
    sections: z
      .array(sectionSchema())
      .min(1, t('noteTemplates.errors.atLeastOneSection'))
      .max(
        NOTE_TEMPLATE_MAX_SECTIONS,
        t('noteTemplates.errors.maxSections', { count: NOTE_TEMPLATE_MAX_SECTIONS }),
      ),
  })
export type TemplateFormValues = z.infer<ReturnType<typeof templateFormSchema>>
