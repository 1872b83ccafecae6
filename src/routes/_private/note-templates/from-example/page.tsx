import { TemplateImportPage } from '../-components/import/template-import-page'

export const ExampleImportPage = () => <TemplateImportPage source="example" />
