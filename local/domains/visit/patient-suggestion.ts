import { canOpenPatient, type StoredUser } from '../../core/people/people.ts'
import type { World } from '../../core/world/world.ts'
import { heardName } from '../../scripts/heard-name.ts'
import { plainWords } from '../../scripts/plain-words.ts'
import { eventOf } from './calendar.ts'
import type { StoredVisit } from './stored.ts'

type Source = 'guest' | 'title' | 'transcript' | 'personal_notes'
type Place = { source: Source; texts: string[] }

const NOTHING = { candidates: [], new_patient: null, pending: false }

/** Who the patient of a visit may be: somebody whose name stands in its event, title, transcript or notes. */
export function suggestPatient(world: World, viewer: StoredUser, visit: StoredVisit) {
  const { patient_suggestion: state } = visit
  if (visit.status !== 'completed' || visit.patient_id !== null) return NOTHING
  if (state === 'pending') return { ...NOTHING, pending: true }
  if (state === 'new') return { ...NOTHING, new_patient: { source: 'transcript' } }
  if (state === 'dismissed' || state === 'none') return NOTHING
  const places = placesOf(world, visit)
  const candidates = places.flatMap((place) => patientsNamedIn(world, viewer, place))
  const first = (id: number) => candidates.find(({ patient_id }) => patient_id === id)
  const unique = candidates.filter((candidate) => first(candidate.patient_id) === candidate)
  const stranger = unique.length === 0 ? places.find(namesSomebody) : undefined
  return { candidates: unique, new_patient: stranger ? { source: stranger.source } : null, pending: false }
}

function placesOf(world: World, visit: StoredVisit): Place[] {
  const event = visit.external_event_id ? eventOf(world, visit.user_id, visit.external_event_id) : undefined
  return [
    { source: 'guest', texts: (event?.attendees ?? []).flatMap(({ display_name }) => display_name ?? []) },
    { source: 'title', texts: visit.name ? [visit.name] : [] },
    { source: 'transcript', texts: visit.transcription.map(({ text }) => text) },
    { source: 'personal_notes', texts: visit.personal_notes ? [visit.personal_notes] : [] },
  ]
}

function patientsNamedIn(world: World, viewer: StoredUser, { source, texts }: Place) {
  const plain = texts.map((text) => ` ${plainWords(text)} `)
  return world
    .collection('patients')
    .filter((patient) => canOpenPatient(world, viewer, patient))
    .flatMap(({ id, first_name, last_name, date_of_birth }) => {
      const name = ` ${plainWords(`${first_name} ${last_name}`)} `
      const evidence = texts[plain.findIndex((text) => text.includes(name))]
      return evidence ? [{ patient_id: id, first_name, last_name, date_of_birth, source, evidence }] : []
    })
}

function namesSomebody({ source, texts }: Place): boolean {
  return source === 'guest' ? texts.length > 0 : heardName(texts) !== undefined
}
