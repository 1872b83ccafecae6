import type { TemplateDraft, TemplateFormValues, TemplateInput } from '@/services/note-templates'

export const BLANK_SECTION = { name: '', instructions: '' }
export const BLANK_TEMPLATE: TemplateFormValues = { name: '', description: '', sections: [BLANK_SECTION] }

export const templateToFormValues = ({ name, description, sections }: TemplateInput): TemplateFormValues => ({
  name,
  description: description ?? '',
  sections: sections
    .toSorted((a, b) => a.sortOrder - b.sortOrder)
    .map((section) => ({ id: section.id, name: section.name, instructions: section.instructions ?? '' })),
})

/** A draft's sections come in the order in which they stand in its example. */
export const draftToFormValues = ({ name, description, sections }: TemplateDraft): TemplateFormValues => ({
  name,
  description: description ?? '',
  sections: sections.map((section) => ({ name: section.name, instructions: section.instructions ?? '' })),
})

export const formValuesToTemplate = ({ name, description, sections }: TemplateFormValues): TemplateInput => ({
  name,
  description: description || null,
  sections: sections.map((section, index) => ({
    ...(section.id !== undefined && { id: section.id }),
    name: section.name,
    instructions: section.instructions || null,
    sortOrder: index + 1,
  })),
})
