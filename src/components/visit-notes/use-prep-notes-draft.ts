import { queryClient } from '@/config/queries/query-client'
import { readNow } from '@/config/queries/read-now'
import { useAutosave } from '@/services/autosave'
import {
  isPrepNotesLockedError,
  updateVisitOnLeave,
  useUpdateVisit,
  visitKeys,
  visitQueries,
  type VisitDetail,
} from '@/services/visits'

/** What the clinician prepares for a visit, saved while it is typed. */
export function usePrepNotesDraft({ id, prepNotes }: Pick<VisitDetail, 'id' | 'prepNotes'>) {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  return useAutosave({
    name: `prep-notes-${id}`,
    stored: prepNotes ?? '',
    readStored: async () => (await readNow(visitQueries.detail(id))).prepNotes ?? '',
    save: (text) =>
      updateVisit({ id, prepNotes: text }).catch((error: unknown) => {
        if (isPrepNotesLockedError(error)) {
          void queryClient.invalidateQueries({ queryKey: visitKeys.detail(id) })
        }
        throw error
      }),
    saveOnLeave: (text) => updateVisitOnLeave({ id, prepNotes: text }),
  })
}
export type PrepNotesDraft = ReturnType<typeof usePrepNotesDraft>
