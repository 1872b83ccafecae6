export * from './records'
export * from './limits'
export * from './template-form'
export { type TemplateInput, type TemplateSource } from './api'
export {
  templateQueries,
  useNoteTemplateQuery,
  useNoteTemplatesQuery,
  useSorvantaModesQuery,
  useTemplateExampleQuery,
} from './queries'
export * from './change-template'
export { useDefaultTemplate, useGoneDefaultTemplateNotice } from './default-template'
export { GONE_TEMPLATE_TOAST, isTemplateGone } from './gone-template'
export { TemplateChangedMeanwhile } from './lay-template'
export { useSorvantaImportBadges } from './sorvanta-import'
