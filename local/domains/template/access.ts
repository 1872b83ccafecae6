/*
 * Decides which note templates a person may use or change, and shapes a template for an answer.
 * Lookups end in `requireTemplate`, and `editableTemplateOf` adds the stricter rules for changing
 * on top of that.
 */
import type { Call } from '../../core/server/call.ts'
import { roleOf, type StoredUser, userRef } from '../../core/people/people.ts'
import { refuse } from '../../core/server/refusal.ts'
import type { World } from '../../core/world/world.ts'
import type { StoredTemplate } from './stored.ts'

export function canUseTemplate(user: StoredUser, { scope, user_id, team_id }: StoredTemplate): boolean {
  if (scope === 'system') return true
  // A team template follows the user's present team: whoever leaves loses it, even its author,
  // because `user_id` counts only for personal ones.
  return scope === 'team' ? team_id === user.team_id : user_id === user.id
}

export const templateOf = (call: Call): StoredTemplate => requireTemplate(call, call.id())

export function requireTemplate({ world, user }: Call, id: number): StoredTemplate {
  const template = world.collection('note_templates').get(id)
  // A template of somebody else is refused like one that doesn't exist.
  return template && canUseTemplate(user, template) ? template : refuse('not_found')
}

/** System templates belong to nobody, those of a team to its owners and clinical admins. */
export function editableTemplateOf(call: Call): StoredTemplate {
  // Personal templates need no further check, since this lookup already refuses those of others.
  const template = templateOf(call)
  if (template.scope === 'system') refuse('forbidden')
  if (template.scope === 'team') requireTeamRights(call)
  return template
}

export function requireTeamRights({ world, user }: Call): void {
  if (!['owner', 'clinical_admin'].includes(roleOf(world, user))) refuse('forbidden')
}

export function toTemplate(world: World, template: StoredTemplate) {
  const { team_id: _, ...shown } = template
  return { ...shown, is_system: template.scope === 'system', author: userRef(world, template.user_id) }
}
