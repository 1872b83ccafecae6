import { numbered } from '../../domains/note-templates.ts'
import type { World } from '../../core/world.ts'
import type { StoredTemplate } from '../../domains/template/stored.ts'
import type { Practice, PracticePart } from '../practice.ts'

type Sections = Record<string, string | null>
type Ownership = Pick<StoredTemplate, 'scope' | 'user_id' | 'team_id'>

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

/** The system's own templates: every seed has them. */
export function systemTemplates(world: World): void {
  const put = (id: number, name: string, description: string, sections: Sections) =>
    store(world, id, name, description, sections, { scope: 'system', user_id: null, team_id: null })
  put(1, 'SOAP', 'The usual four parts of a progress note.', SOAP)
  put(2, 'DAP', 'For therapy sessions.', DAP)
  put(3, 'History and physical', 'For a first or a long visit.', HISTORY_AND_PHYSICAL)
  put(4, 'Referral letter', 'To a colleague in another specialty.', REFERRAL_LETTER)
}

/** The system's templates are there once; team and personal ones for each practice. */
export const noteTemplates: PracticePart = (practice) => {
  const { isClinic, owner, world } = practice
  if (isClinic) systemTemplates(world)
  const team = isClinic ? ({ scope: 'team' } as const) : {}
  add(practice, 11, 'Riverside intake', 'First visit of a new patient.', INTAKE, team)
  add(practice, 12, 'Riverside follow-up', null, FOLLOW_UP, team)
  add(practice, 21, 'Short SOAP', `How ${owner.name} likes it: one line a part.`, SOAP)
  add(practice, 22, 'Everything we ever ask', 'As long as a template can be.', fiftySections())
  if (!isClinic) sorvantaModes(practice)
}

function add(
  { world, owner, id }: Practice,
  seeded: number,
  name: string,
  description: string | null,
  sections: Sections,
  owned: Partial<Ownership> = {},
): void {
  const personal = { scope: 'personal', user_id: owner.id, team_id: owner.team_id } as const
  store(world, id(seeded), name, description, sections, { ...personal, ...owned })
}

function store(
  world: World,
  id: number,
  name: string,
  description: string | null,
  sections: Sections,
  owned: Ownership,
): void {
  const created_at = world.clock.time((-id % 1_000) * 86_400_000)
  const listed = Object.entries(sections).map(([heading, instructions], index) => ({
    name: heading,
    instructions,
    sort_order: index + 1,
  }))
  world.collection('note_templates').put({
    id,
    name,
    description,
    sections: numbered(id, listed, []),
    created_at,
    updated_at: created_at,
    ...owned,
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
  return Object.fromEntries(regions.flatMap((region) => parts.map((part) => [`${part} ${region}`, null])))
}

function sorvantaModes({ world, owner }: Practice): void {
  const modes = [
    {
      id: 1,
      name: 'Consultation letter',
      is_for_team: false,
      has_files: false,
      text: toText(REFERRAL_LETTER),
    },
    {
      id: 2,
      name: 'Team discharge summary',
      is_for_team: true,
      has_files: false,
      text: toText(HISTORY_AND_PHYSICAL),
    },
    { id: 3, name: 'Therapy note with worksheets', is_for_team: false, has_files: true, text: toText(DAP) },
  ]
  for (const mode of modes) world.collection('sorvanta_modes').put({ ...mode, user_id: owner.id })
}

function toText(sections: Sections): string {
  return Object.entries(sections)
    .map(([name, instructions]) => `# ${name}\n${instructions ?? ''}`)
    .join('\n')
}
