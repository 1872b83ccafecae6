import type { Practice } from '../practice.ts'
import { dayAt } from '../times.ts'
import { record, writeUp } from './recorded-visit.ts'

const FIRST = 140
const COUNT = 60
const HELEN = 1
const DANIEL_ID = 4
const FRANK = 12
const DELETED = 10

/** Who comes in between Helen's visits. The last one is a patient who was deleted since. */
const OTHERS = [2, 3, 6, 7, 8, 9, FRANK, ...Array.from({ length: 34 }, (_, index) => index + 13), DELETED]
const FORMATS = [null, 1, 12, null, 21, 3]

/** Two visits a week, back from last week, each with its note. */
export function ordinaryVisits(practice: Practice): void {
  const { world, isClinic } = practice
  for (let index = 0; index < COUNT; index += 1) {
    const patient =
      index % 8 === 0 ? HELEN : (OTHERS[(index - Math.ceil(index / 8)) % OTHERS.length] ?? FRANK)
    const isDaniels = isClinic && patient === FRANK
    const weeks = 1 + Math.floor(index / 2)
    const start_date =
      index % 2 === 0 ? dayAt(world, -7 * weeks, '14:30') : dayAt(world, -7 * weeks - 2, '09:00')
    const given = { start_date, ...(isDaniels && { user_id: DANIEL_ID }) }
    const visit = record(practice, FIRST + index, patient, given)
    writeUp(practice, visit, FORMATS[index % FORMATS.length] ?? null)
  }
}
