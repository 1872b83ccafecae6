/*
 * Seeds the outlines that notes can follow. They are written as plain records of section titles
 * and instructions, which `listed` turns into lists and `put` into stored templates with numbered
 * sections. A clinic gets the system templates, any other practice gets `sorvanta_modes` instead,
 * and both then get the same four templates of the owner.
 */
import type { World } from '../../core/world/world.ts'
import { numbered } from '../../domains/note-templates.ts'
import type { StoredTemplate } from '../../domains/template/stored.ts'
import type { Practice, PracticePart } from '../practice.ts'

/**
 * Title to instructions, with null for a section that has none. The order of the keys becomes the
 * order of the sections. Titles must not be whole numbers such as '1', because JavaScript moves
 * such keys to the front.
 */
type Sections = Record<string, string | null>

const SOAP: Sections = {
  Subjective: 'What the patient reports, in their own order. Include relevant negatives.',
  Objective: 'Vital signs, examination and results from today.',
  Assessment: 'One line for each problem, the most important first.',
  Plan: 'One line for each step. Name doses and dates.',
}

const DAP: Sections = {
  Data: 'What the client said and what was observed.',
  Assessment: 'How the client is doing, and the response to treatment.',
  Plan: 'Exercises agreed and the next session.',
}

const HISTORY_AND_PHYSICAL: Sections = {
  'Chief complaint': null,
  'History of present illness': 'Onset, course, what makes it better or worse.',
  'Past medical history': null,
  Medications: 'Name, dose and frequency.',
  Allergies: 'With the reaction.',
  'Social history': null,
  'Review of systems': 'Only what was asked.',
  'Physical examination': null,
  Results: null,
  Assessment: null,
  Plan: null,
}

const REFERRAL_LETTER: Sections = {
  'Reason for referral': 'One sentence with the question to the colleague.',
  'History of present illness': 'Short: the colleague knows the specialty.',
  'Background and family history': null,
  'Current medication': null,
  'Examination and findings': null,
  Results: null,
  Impression: null,
  Request: 'What you would like the colleague to do, and how soon.',
}

const INTAKE: Sections = {
  'Reason for coming': null,
  'Summary of the history': null,
  Background: null,
  Medication: null,
  Allergies: null,
  Habits: 'Smoking, alcohol, exercise, sleep.',
  'First impression': null,
  'Next steps': null,
}

const FOLLOW_UP: Sections = {
  'Since the last visit': null,
  Examination: null,
  Assessment: null,
  'Changes to the treatment plan': null,
  'Next visit': null,
}

/** Built into the product, the same for everyone. */
export function systemTemplates(world: World): void {
  // These ids are stored as they are, without the practice's `id()`. They must stay below 10,
  // since `writeUp` in `recorded-visit.ts` takes smaller numbers for system templates and larger
  // ones for seeded ids.
  const add = (id: number, name: string, description: string, sections: Sections) =>
    put(world, id, { name, description, scope: 'system', user_id: null, team_id: null }, sections)
  add(1, 'SOAP', 'The usual four parts of a progress note.', SOAP)
  add(2, 'DAP', 'For therapy sessions.', DAP)
  add(3, 'History and physical', 'For a first or a long visit.', HISTORY_AND_PHYSICAL)
  add(4, 'Referral letter', 'To a colleague in another specialty.', REFERRAL_LETTER)
}

export const noteTemplates: PracticePart = (practice) => {
  const { world, owner, isClinic, id } = practice
  const add = (
    seeded: number,
    scope: 'personal' | 'team',
    name: string,
    description: string | null,
    sections: Sections,
  ) => {
    // Without a clinic there is no team to share with, so a template asked for as 'team' becomes a
    // personal one. The owner and the owner's team are recorded in either case.
    const owned = { user_id: owner.id, team_id: owner.team_id, scope: isClinic ? scope : 'personal' } as const
    put(world, id(seeded), { name, description, ...owned }, sections)
  }
  if (isClinic) systemTemplates(world)
  else sorvantaModes(practice)
  // The seeded visits choose their templates by these numbers (12 and 21, for example), so
  // renumbering one changes which outline their notes follow.
  add(11, 'team', 'Riverside intake', 'First visit of a new patient.', INTAKE)
  add(12, 'team', 'Riverside follow-up', null, FOLLOW_UP)
  add(21, 'personal', 'Short SOAP', `How ${owner.name} likes it: one line a part.`, SOAP)
  add(22, 'personal', 'Everything we ever ask', 'As long as a template can be.', fiftySections())
}

/**
 * What differs between a system template and an owned one; `put` adds the rest.
 */
type Owned = Pick<StoredTemplate, 'name' | 'description' | 'scope' | 'user_id' | 'team_id'>

function put(world: World, id: number, owned: Owned, sections: Sections): void {
  // One time serves as both creation and update, 90 days back, so the template looks untouched
  // since it was made.
  const created_at = world.clock.time(-90 * 86_400_000)
  // `sort_order` counts from 1, while the index counts from 0.
  const ordered = listed(sections).map((section, index) => ({ ...section, sort_order: index + 1 }))
  world.collection('note_templates').put({
    id,
    ...owned,
    sections: numbered(id, ordered, []),
    created_at,
    updated_at: created_at,
  })
}

function fiftySections(): Sections {
  const parts = ['History of', 'Symptoms in', 'Examination of', 'Assessment of', 'Plan for']
  const regions = [
    'head and neck',
    'heart',
    'lungs',
    'abdomen',
    'back',
    'arms',
    'legs',
    'skin',
    'nerves',
    'mood',
  ]
  // Five parts for each of ten regions make fifty titles, grouped by region: 'History of head and
  // neck' comes first, 'Plan for mood' last. The titles have to differ, because
  // `Object.fromEntries` keeps one entry for each key.
  return Object.fromEntries(regions.flatMap((region) => parts.map((part) => [`${part} ${region}`, null])))
}

/**
 * The modes reuse three of the outlines above, but keep their sections as a bare list of names and
 * instructions, without the numbering that `put` gives to templates. Between them they cover a
 * personal mode, one for a team and one with files.
 */
function sorvantaModes({ world, owner }: Practice): void {
  const modes = [
    {
      id: 1,
      name: 'Consultation letter',
      is_for_team: false,
      has_files: false,
      sections: listed(REFERRAL_LETTER),
    },
    {
      id: 2,
      name: 'Team discharge summary',
      is_for_team: true,
      has_files: false,
      sections: listed(HISTORY_AND_PHYSICAL),
    },
    {
      id: 3,
      name: 'Therapy note with worksheets',
      is_for_team: false,
      has_files: true,
      sections: listed(DAP),
    },
  ]
  for (const mode of modes) world.collection('sorvanta_modes').put({ ...mode, user_id: owner.id })
}

function listed(sections: Sections) {
  return Object.entries(sections).map(([name, instructions]) => ({ name, instructions }))
}
