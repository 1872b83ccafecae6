import { isUnreachable } from '@/config/backend/failure-class'

/** `refused` waits for the next change, `unreachable` is tried again without one. */
export type SaveOutcome = 'saved' | 'refused' | 'unreachable'

export const saveOutcomeOf = (request: Promise<unknown>): Promise<SaveOutcome> =>
  request.then(
    () => 'saved',
    (error: unknown) => (isUnreachable(error) ? 'unreachable' : 'refused'),
  )
