import type { Visit } from '@/services/visits/records'

/**
 * Visits whose start this page has sent without hearing that it was taken. When only the answer was lost, the backend
 * calls such a visit active although nobody records it.
 */
export const unfinishedStarts = new Set<number>()

/** Whether the start may go on here: nobody has recorded the visit since. */
export const isStartUnfinished = ({ id, duration }: Pick<Visit, 'id' | 'duration'>) =>
  unfinishedStarts.has(id) && duration === 0
