import { refuse } from '../../core/server/refusal.ts'
import type { StoredUser } from '../../core/people/people.ts'
import type { World } from '../../core/world/world.ts'
import type { Findings } from '../../scripts/findings.ts'
import { writeSections, writeTailoredNote } from '../../scripts/write-note.ts'
import type { StoredTemplate } from '../template/stored.ts'
import type { StoredVisit } from '../visit/stored.ts'
import { addRevision } from './revisions.ts'
import type { NoteSection, StoredNote } from './stored.ts'

export type Draft = Pick<
  StoredNote,
  'note_template_id' | 'template_name' | 'sections' | 'body' | 'output_language'
> & { title: string | null }

/** Lays out what a transcript says: by a template, or tailored without one. */
export function draftNote(world: World, findings: Findings, templateId: number | null): Draft {
  const { language: output_language, title } = findings
  if (templateId === null) {
    const body = writeTailoredNote(findings)
    return { note_template_id: null, template_name: null, sections: [], body, output_language, title }
  }
  const template = world.collection('note_templates').get(templateId) ?? refuse('not_found')
  const sections = fillSections(findings, template)
  return {
    note_template_id: template.id,
    template_name: template.name,
    sections,
    body: null,
    output_language,
    title,
  }
}

const SHORT = /\b(?:short|brief|concise|breve|cort[ao])\b/i

function fillSections(findings: Findings, { name, description, sections }: StoredTemplate): NoteSection[] {
  const contents = writeSections(
    findings,
    sections.map(({ name }) => name),
    { isShort: SHORT.test(`${name} ${description}`) },
  )
  return sections.map(({ name }, index) => ({
    id: index + 1,
    name,
    content: contents[index] ?? '',
    sort_order: index + 1,
  }))
}

/** The note as it streams: headings over plain text, or HTML; cut after every word. */
export function wordsOf({ sections, body }: Draft): string[] {
  const text = body ?? sections.map(({ name, content }) => `## ${name}\n${content}`).join('\n\n')
  return text.match(/\s*\S+\s*/g) ?? []
}

/** Stores a draft with its first revision. A visit without a name gets the note's title. */
export function storeNote(
  world: World,
  author: StoredUser,
  visit: StoredVisit,
  draft: Draft,
  { id = world.newId('notes'), created_at = world.clock.time() } = {},
): StoredNote {
  const { title, sections, ...content } = draft
  const note = world.collection('notes').put({
    ...content,
    id,
    visit_id: visit.id,
    author_id: author.id,
    // Section ids are unique among all notes.
    sections: sections.map((section) => ({ ...section, id: id * 100 + section.id })),
    note_kind: 'medical',
    meeting_type: null,
    created_at,
  })
  visit.name ??= title
  visit.notes_deleted_at = null
  addRevision(world, note, { source: 'generated', author_name: null, created_at })
  return note
}
