import type { StoredUser } from '../../../core/people/people.ts'
import type { World } from '../../../core/world/world.ts'
import type { StoredNote } from '../../note/stored.ts'
import type { StoredPatient } from '../../patient/stored.ts'
import { isVisible } from '../../visit/access.ts'
import type { StoredVisit } from '../../visit/stored.ts'
import { newSource, type Fact } from './fact.ts'
import { sentencesOf } from './history.ts'

/** Held sessions that the user may see, the latest first. */
export function heldSessions(world: World, user: StoredUser, patient?: StoredPatient): StoredVisit[] {
  return world
    .collection('visits')
    .filter(
      (visit) =>
        visit.status === 'completed' &&
        !visit.trashed_at &&
        (patient ? visit.patient_id === patient.id : visit.user_id === user.id) &&
        isVisible(world, user, visit),
    )
    .toSorted((a, b) => Date.parse(b.start_date) - Date.parse(a.start_date))
}

/** The note that says most; a translation only when there is nothing else. */
export function noteOf(world: World, visit: StoredVisit): StoredNote | undefined {
  const notes = world.collection('notes').filter(({ visit_id }) => visit_id === visit.id)
  return notes.find(({ output_language }) => output_language === 'en') ?? notes[0]
}

export const sessionName = ({ name }: StoredVisit) => name ?? 'Session without a name'

export function sessionSource(visit: StoredVisit, place = '', passage: string | null = null) {
  const date = visit.start_date.slice(0, 10)
  return newSource({
    id: `session-${visit.id}${place && `-${place}`}`,
    kind: 'session',
    session_id: visit.id,
    label: `${sessionName(visit)} · ${date}`,
    date,
    passage,
  })
}

/** What the note of a session says, statement by statement. */
export function sessionFacts(world: World, visit: StoredVisit): Fact[] {
  const note = noteOf(world, visit)
  if (!note) return []
  return partsOf(note)
    .flatMap(({ heading, texts }) => texts.map((text) => ({ heading, text })))
    .map(({ heading, text }, index) => ({
      heading,
      text,
      source: { ...sessionSource(visit, String(index + 1), text), section_path: heading },
    }))
}

type Part = { heading: string; texts: string[] }

function partsOf({ body, sections }: StoredNote): Part[] {
  if (body === null) {
    return sections.map(({ name, content }) => ({ heading: name, texts: sentencesOf(content) }))
  }
  return [...body.matchAll(/<h2>(.*?)<\/h2>(.*?)(?=<h2>|$)/gs)].map(([, heading = '', content = '']) => ({
    heading: plain(heading),
    texts: content.split(/<\/(?:p|li)>/).flatMap((text) => sentencesOf(plain(text))),
  }))
}

const plain = (html: string) =>
  html
    .replaceAll(/<[^>]*>/g, '')
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replaceAll('&amp;', '&')
    .trim()
