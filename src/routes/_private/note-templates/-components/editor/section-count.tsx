import { useWatch, type Control } from 'react-hook-form'
import { Badge } from '@/components/kit/status/badge'
import { t } from '@/i18n'
import type { TemplateFormValues } from '@/services/note-templates'

export function SectionCount({ control }: { control: Control<TemplateFormValues> }) {
  const { length: count } = useWatch({ control, name: 'sections' })
  return <Badge size="sm">{t('noteTemplates.sectionCount', { count })}</Badge>
}
