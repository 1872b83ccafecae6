import { TemplateImportPage } from '../-components/import/template-import-page'

export const SorvantaImportPage = () => <TemplateImportPage source="sorvanta" />
