import { getRouteApi } from '@tanstack/react-router'
import { t } from '@/i18n'
import { BLANK_TEMPLATE } from '../-components/editor/form-values'
import { TemplateEditor } from '../-components/editor/template-editor'

const route = getRouteApi('/_private/note-templates/new')

export const NewNoteTemplatePage = () => (
  <TemplateEditor
    defaultValues={BLANK_TEMPLATE}
    returnTo={route.useSearch().returnTo}
    structureHelper={t('noteTemplates.editor.structureHelperManual')}
  />
)
