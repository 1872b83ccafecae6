import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { useScopedVisitUpdate } from '@/services/live-session'
import type { VisitDetail } from '@/services/visits'
import { personalNotesOf } from './personal-notes'

/**
 * The edit of the clinician's own notes. They are saved only when asked for, so the edit lives with the panel: no tab
 * that takes their place drops what was typed.
 */
export function usePersonalNotesEdit(visit: Pick<VisitDetail, 'id' | 'personalNotes'>) {
  const [edit, setEdit] = useState<{ start: string; draft: string } | null>(null)
  const { mutateAsync: updateVisit, isPending: isSaving } = useScopedVisitUpdate(visit.id)
  const hasUnsavedChanges = edit !== null && edit.draft !== edit.start
  const close = () => setEdit(null)

  // A recording that is resumed takes the place of the page without asking.
  const panelGone = useEffectEvent(() => {
    if (hasUnsavedChanges && !isSaving) {
      updateVisit({ id: visit.id, personalNotes: edit.draft }).catch(() =>
        toast.error(t('common.requestError')),
      )
    }
  })
  useEffect(() => () => panelGone(), [])

  return {
    /** HTML; null while the notes are only read. */
    draft: edit && edit.draft,
    hasUnsavedChanges,
    isSaving,
    start: () => {
      const stored = personalNotesOf(visit)
      setEdit({ start: stored, draft: stored })
    },
    change: (draft: string) => setEdit((current) => current && { ...current, draft }),
    close,
    /** Whether they are saved. */
    save: async (): Promise<boolean> => {
      if (!edit) return true
      const { draft: saved } = edit
      try {
        await updateVisit({ id: visit.id, personalNotes: saved })
      } catch {
        toast.error(t('common.requestError'))
        return false
      }
      toast.success(t('visitDetail.personalNotes.saved'))
      // What was typed meanwhile is not saved yet.
      setEdit((current) => (current && current.draft !== saved ? { ...current, start: saved } : null))
      return true
    },
  }
}
export type PersonalNotesEdit = ReturnType<typeof usePersonalNotesEdit>
