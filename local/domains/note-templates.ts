/*
 * Keeps note templates: listing, writing, deleting, handing to the team, duplicating and sharing.
 * Each route first gets its template through the access helpers, which settle whether the user may
 * see or change it. New templates and copies all go through `addTemplate`, and section ids come
 * from `numbered`, which also serves updates.
 */
import { z } from 'zod'
import { created } from '../core/server/answers.ts'
import type { Module, Services } from '../core/server/module.ts'
import { isInClinic } from '../core/people/people.ts'
import { invalid } from '../core/server/refusal.ts'
import { id, name, optionalText } from '../core/server/values.ts'
import type { World } from '../core/world/world.ts'
import {
  canUseTemplate,
  editableTemplateOf,
  requireTeamRights,
  templateOf,
  toTemplate,
} from './template/access.ts'
import { templateDrafts } from './template/draft.ts'
import type { StoredTemplate, TemplateSection } from './template/stored.ts'

/**
 * A section sent without an id is a new one.
 */
const SECTION = z.object({
  id: id.optional(),
  name,
  instructions: optionalText(50_000),
  sort_order: z.int().positive(),
})

const TEMPLATE = z.object({
  name,
  description: optionalText(1_000),
  sections: z.array(SECTION).min(1, 'Add a section.').max(50, 'Use up to 50 sections.'),
})

export const noteTemplates: Module = (services) => {
  // Drafts have plain words where single templates have an id, so they come first.
  templateDrafts(services)
  storedTemplates(services)
  templateCopies(services)
}

function storedTemplates({ api, world }: Services): void {
  const templates = world.collection('note_templates')

  api.get('note-templates', ({ user }) =>
    templates
      .filter((template) => canUseTemplate(user, template))
      .map((template) => toTemplate(world, template)),
  )

  api.get('note-templates/:id', (call) => toTemplate(world, templateOf(call)))

  api.post('note-templates', (call) => {
    const { team, ...input } = call.read(TEMPLATE.extend({ team: z.boolean().optional() }))
    // Checked before anything is stored, so a refusal leaves no template behind.
    if (team) requireTeamRights(call)
    return created(toTemplate(world, addTemplate(world, call.user, input, team ? 'team' : 'personal')))
  })

  api.put('note-templates/:id', (call) => {
    const template = editableTemplateOf(call)
    const { sections, ...input } = call.read(TEMPLATE)
    const updated_at = world.clock.time()
    // `numbered` is worked out before the assignment happens, so it still sees the old sections
    // and can recognise their ids.
    Object.assign(template, input, {
      updated_at,
      sections: numbered(template.id, sections, template.sections),
    })
    return toTemplate(world, template)
  })

  api.delete('note-templates/:id', (call) => {
    const template = editableTemplateOf(call)
    templates.remove(template.id)
    // Goes through all users, since a template may be the default of somebody other than its
    // owner. Otherwise their default would point to a template that is gone.
    for (const user of world.collection('users').all()) {
      if (user.default_note_template_id === template.id) user.default_note_template_id = null
    }
  })

  api.post('note-templates/:id/team', (call) => {
    // Two rights are needed, to edit this template and to act for the team. The template itself
    // moves to the team; no personal copy stays behind.
    const template = editableTemplateOf(call)
    requireTeamRights(call)
    Object.assign(template, { scope: 'team', team_id: call.user.team_id, updated_at: world.clock.time() })
    return toTemplate(world, template)
  })
}

function templateCopies({ api, world }: Services): void {
  api.post('note-templates/:id/duplicate', (call) => {
    const template = templateOf(call)
    // The ending has 7 characters, so cutting at 248 keeps the new name within 255.
    const copy = { ...template, name: `${template.name.slice(0, 248)} (copy)` }
    return created(toTemplate(world, addTemplate(world, call.user, copy, 'personal')))
  })

  api.post('note-templates/:id/share', (call) => {
    const template = templateOf(call)
    const colleague = world.collection('users').get(call.read(z.object({ user_id: id })).user_id)
    // An unknown user has no team and fails the same test as somebody from another team, so both
    // get the same answer.
    if (colleague?.team_id !== call.user.team_id || !isInClinic(world, call.user)) {
      return invalid({ user_id: 'Choose a colleague.' })
    }
    // The colleague owns a separate copy: later changes to either template do not reach the other.
    addTemplate(world, colleague, template, 'personal')
    return undefined
  })
}

type Content = Pick<StoredTemplate, 'name' | 'description'> & { sections: Omit<TemplateSection, 'id'>[] }

/**
 * Only name, description and sections are taken over, so a whole template can be passed in without
 * its owner, scope or times coming along.
 */
function addTemplate(
  world: World,
  user: { id: number; team_id: number },
  { name, description, sections }: Content,
  scope: 'personal' | 'team',
): StoredTemplate {
  const now = world.clock.time()
  // Stored without sections at first, because their ids are built from the template's id, which is
  // known only once it has been added.
  const template = world.collection('note_templates').add({
    name,
    description,
    scope,
    user_id: user.id,
    team_id: user.team_id,
    sections: [],
    created_at: now,
    updated_at: now,
  })
  // Ids of copied sections are dropped, so that the copy numbers its own.
  template.sections = numbered(
    template.id,
    sections.map((section) => ({ ...section, id: undefined })),
    [],
  )
  return template
}

/** Sections keep an id that the template knows; others get the next free one of the template. */
export function numbered(
  templateId: number,
  sections: (Omit<TemplateSection, 'id'> & { id?: number })[],
  known: TemplateSection[],
): TemplateSection[] {
  // Template 7 without sections starts at 7,000, so its first ones get 7,001 and 7,002. If it
  // knows 7,001 and 7,003, the next is 7,004; the gap is not filled.
  let last = Math.max(templateId * 1_000, ...known.map((section) => section.id))
  return sections.map((section) => {
    const isKnown = known.some((other) => other.id === section.id)
    // An id that the template does not know is replaced, so a caller cannot bring in ids of
    // another template.
    return { ...section, id: isKnown && section.id ? section.id : ++last }
  })
}
