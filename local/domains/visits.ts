import { created } from '../core/server/answers.ts'
import type { Call } from '../core/server/call.ts'
import type { Module, Services } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'
import type { World } from '../core/world/world.ts'
import { startTranscription } from './audio/transcription.ts'
import { isVisible, ownVisitOf, visitOf } from './visit/access.ts'
import { toVisitDetail } from './visit/answers.ts'
import { visitCalendar } from './visit/calendar.ts'
import { changeVisit, VISIT_CHANGES } from './visit/changes.ts'
import { createVisit, NEW_VISIT } from './visit/create.ts'
import { visitLists } from './visit/lists.ts'
import { suggestPatient } from './visit/patient-suggestion.ts'
import { checkSchedule } from './visit/schedule.ts'
import { isActive, type StoredVisit } from './visit/stored.ts'
import { visitTranscripts } from './visit/transcripts.ts'

const TRASH_LIFETIME_MS = 30 * 86_400_000

export const visits: Module = (services) => {
  // The lists have plain words where single visits have an id, so they come first.
  visitLists(services)
  visitCalendar(services)
  visitTranscripts(services)
  singleVisits(services)
  trash(services)
}

function singleVisits({ api, world }: Services): void {
  api.get('visits/:id', (call) => {
    const visit = visitOf(call)
    startWaitingTranscription(world, visit)
    return toVisitDetail(world, call.user, visit)
  })

  api.post('visits', (call) => {
    const visit = createVisit(world, call.user, call.read(NEW_VISIT))
    return created(toVisitDetail(world, call.user, visit))
  })

  api.put('visits/:id', (call) => {
    const visit = visitOf(call)
    changeVisit(world, call.user, visit, call.read(VISIT_CHANGES))
    return toVisitDetail(world, call.user, visit)
  })

  api.get('visits/:id/patient-suggestion', (call) => suggestPatient(world, call.user, visitOf(call)))

  api.post('visits/:id/patient-suggestion/dismissal', (call) => {
    visitOf(call).patient_suggestion = 'dismissed'
  })
}

/** A demo visit counts its time from when somebody first looks at it. */
function startWaitingTranscription(world: World, visit: StoredVisit): void {
  if (visit.ready_after_ms === undefined) return
  startTranscription(world, visit, visit.ready_after_ms)
  delete visit.ready_after_ms
}

function trash({ api, world }: Services): void {
  const stored = world.collection('visits')

  api.post('visits/:id/trash', (call) => {
    const visit = ownVisitOf(call)
    if (isActive(visit)) refuse('visit_in_progress')
    putInTrash(world, visit, world.clock.time())
  })

  api.post('visits/:id/restore', (call) => {
    const visit = ownOrTrashed(call)
    // A new plan for that time would be refused, too. One that was made from an event may overlap.
    if (visit.trashed_at && visit.status === 'pending' && !visit.external_event_id)
      checkSchedule(world, visit)
    visit.trashed_at = null
  })

  api.delete('visits/:id', (call) => remove(world, ownOrTrashed(call)))

  function ownOrTrashed(call: Call): StoredVisit {
    const visit = stored.get(call.id())
    if (!visit || !isVisible(world, call.user, visit)) return refuse('not_found')
    return visit.user_id === call.user.id ? visit : refuse('forbidden')
  }
}

/** Whatever lies in the trash for 30 days goes for good. */
export function putInTrash(world: World, visit: StoredVisit, trashed_at: string): void {
  visit.trashed_at = trashed_at
  const remainingMs = Date.parse(trashed_at) + TRASH_LIFETIME_MS - world.clock.now()
  world.clock.after(remainingMs, () => {
    if (visit.trashed_at === trashed_at) remove(world, visit)
  })
}

function remove(world: World, { id }: StoredVisit): void {
  world.collection('visits').remove(id)
  for (const name of ['notes', 'audio_parts'] as const) {
    const records = world.collection(name)
    for (const record of records.filter(({ visit_id }) => visit_id === id)) records.remove(record.id)
  }
}
