import { queryClient } from '@/config/queries/query-client'
import { templateQueries, type NoteTemplate } from '@/services/note-templates'

const TEMPLATE_KIND = { Tailored: 'tailored', System: 'system', Custom: 'custom' } as const
type TemplateKind = (typeof TEMPLATE_KIND)[keyof typeof TEMPLATE_KIND]

/** For analytics. A template that cannot be found counts as the clinic's own. */
export async function getTemplateKind(templateId: number | null): Promise<TemplateKind> {
  if (templateId === null) return TEMPLATE_KIND.Tailored
  const template = await findTemplate(templateId)
  return template?.isSystem ? TEMPLATE_KIND.System : TEMPLATE_KIND.Custom
}

async function findTemplate(id: number): Promise<NoteTemplate | undefined> {
  const listed = await queryClient.ensureQueryData({ ...templateQueries.list, retry: false }).catch(() => [])
  const found = listed.find((template) => template.id === id)
  return (
    found ??
    queryClient.ensureQueryData({ ...templateQueries.detail(id), retry: false }).catch(() => undefined)
  )
}
