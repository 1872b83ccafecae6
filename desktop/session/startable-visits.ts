import type { StartableVisit } from '../shared/bridge-records'

let startableVisits: StartableVisit[] = []

/** The scheduled visits that a card about a detected meeting offers to start. */
export const getStartableVisits = () => startableVisits

export function setStartableVisits(visits: StartableVisit[]) {
  startableVisits = visits
}
