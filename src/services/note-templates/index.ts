export * from './records'
export * from './limits'
export * from './template-form'
export {
  noteTemplatesApi,
  type NewTemplateInput,
  type TemplateInput,
  type TemplatePreviewInput,
  type TemplateSectionInput,
  type TemplateSource,
  type TemplateUpdate,
} from './api'
export {
  templateQueries,
  useNoteTemplateQuery,
  useNoteTemplatesQuery,
  useSorvantaModesQuery,
  useTemplateExampleQuery,
} from './queries'
export * from './change-template'
export { useSorvantaImportBadges } from './sorvanta-import'
