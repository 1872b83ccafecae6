import { useIsMutating, type Mutation } from '@tanstack/react-query'
import { z } from 'zod'
import { queryClient } from '@/config/queries/query-client'
import { whenTrue } from '@/utils/when-true'
import { isOverVisitStatus, visitStatusSchema } from '../visit-status'
import { updateVisitWithRetry } from './update-with-retry'

/** Mutations of one scope run one after another, in the order in which they were started. */
export const visitMutationScope = (visitId: number) => ({ id: `visit-${visitId}` })

/**
 * Mutation options for updates that must not get lost or overtake each other. The update itself waits for the
 * network.
 */
export const orderedVisitUpdate = (visitId: number | null) => ({
  mutationFn: updateVisitWithRetry,
  scope: visitId === null ? undefined : visitMutationScope(visitId),
})

const completionSchema = z.object({ id: z.number(), status: visitStatusSchema.refine(isOverVisitStatus) })

const completedBy = ({ state }: Mutation) => completionSchema.safeParse(state.variables).data?.id

/** Whether the end of this visit still waits to reach the backend. */
export const useIsVisitCompletionPending = (visitId: number) =>
  useIsMutating({
    predicate: (mutation: Mutation) =>
      mutation.options.scope !== undefined && completedBy(mutation) === visitId,
  }) > 0

/** The visit whose end still waits so. */
export const visitToComplete = () =>
  queryClient
    .getMutationCache()
    .findAll({ status: 'pending' })
    .map(completedBy)
    .find((visitId) => visitId !== undefined)

export const isAnyVisitCompletionPending = () => visitToComplete() !== undefined

/** Done when every end has reached the backend or was refused. */
export const whenVisitsAreCompleted = () =>
  whenTrue(
    () => !isAnyVisitCompletionPending(),
    (listener) => queryClient.getMutationCache().subscribe(listener),
  )
