import { toast } from 'sonner'
import { refresh } from '@/config/queries/query-client'
import { readNow } from '@/config/queries/read-now'
import { t } from '@/i18n'
import { useAutosave } from '@/services/autosave'
import { addToSessionNotes } from '@/services/live-session'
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
    save: (text) => updateVisit({ id, prepNotes: text }),
    saveOnLeave: (text) => updateVisitOnLeave({ id, prepNotes: text }),
    async saveElsewhere(lines, refusal) {
      if (!isPrepNotesLockedError(refusal)) throw refusal
      // The session has begun on another device.
      if (lines.trim()) await addToSessionNotes(id, lines)
      toast.info(t(`visits.prepNotes.${lines.trim() ? 'movedToNotes' : 'locked'}`), { duration: 15_000 })
      refresh(visitKeys.detail(id))
    },
  })
}
export type PrepNotesDraft = ReturnType<typeof usePrepNotesDraft>
