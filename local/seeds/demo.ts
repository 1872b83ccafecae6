import type { World } from '../core/world/world.ts'
import { calendar } from './demo/calendar.ts'
import { chats } from './demo/chats.ts'
import { connections } from './demo/connections.ts'
import { invitations } from './demo/invitations.ts'
import { noteTemplates } from './demo/note-templates.ts'
import { patientFiles } from './demo/patient-files.ts'
import { patients } from './demo/patients.ts'
import { people } from './demo/people.ts'
import { projects } from './demo/projects.ts'
import { visits } from './demo/visits.ts'
import type { Practice, PracticePart } from './practice.ts'

/** In this order: a part may read what the parts before it made. */
const PARTS: PracticePart[] = [noteTemplates, patients, visits, calendar, patientFiles, projects, chats]

export function demo(world: World): void {
  const { owner, solo } = people(world)
  const clinic: Practice = { world, owner, isClinic: true, id: (seeded) => seeded }
  const alone: Practice = { world, owner: solo, isClinic: false, id: (seeded) => seeded + 1000 }
  for (const part of PARTS) {
    part(clinic)
    part(alone)
  }
  invitations(world)
  connections(world)
}
