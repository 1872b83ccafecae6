import { readNow } from '@/config/queries/read-now'
import { templateQueries } from './queries'

/** A default that is gone is noticed in more than one way, and told once. */
export const GONE_TEMPLATE_TOAST = { id: 'gone-template', duration: 15_000 }

/** Whether the user can't use a template any more. Reads the list anew, so that no menu offers it either. */
export async function isTemplateGone(id: number): Promise<boolean> {
  const templates = await readNow(templateQueries.list).catch(() => undefined)
  return templates !== undefined && !templates.some((template) => template.id === id)
}
