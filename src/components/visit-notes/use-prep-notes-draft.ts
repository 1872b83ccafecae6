import { queryClient } from '@/config/queries/query-client'
import { useAutosave } from '@/services/autosave'
import {
  isPrepNotesLockedError,
  updateVisitOnLeave,
  useUpdateVisit,
  visitKeys,
  type VisitDetail,
} from '@/services/visits'

/** What the clinician prepares for a visit, saved while it is typed. */
export function usePrepNotesDraft({ id, prepNotes }: Pick<VisitDetail, 'id' | 'prepNotes'>) {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  return useAutosave({
    name: `prep-notes-${id}`,
    stored: prepNotes ?? '',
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
