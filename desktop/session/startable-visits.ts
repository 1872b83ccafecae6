import type { StartableVisit } from '../shared/bridge-records'

let startableVisits: StartableVisit[] | null = []

/** The scheduled visits that a card about a detected meeting offers to start. Null while nobody here may record. */
export const getStartableVisits = () => startableVisits

export function setStartableVisits(visits: StartableVisit[] | null) {
  startableVisits = visits
}
