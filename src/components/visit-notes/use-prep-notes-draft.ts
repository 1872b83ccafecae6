import { useEffect, useEffectEvent, useState } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { useUpdateVisit } from '@/services/live-session'
import { isPrepNotesLockedError, updateVisitOnLeave, visitKeys, type VisitDetail } from '@/services/visits'
import { createDelayedSave } from '@/utils/delayed-save'

const SAVE_AFTER_MS = 2_000

export const PREP_NOTES_SAVE_STATUS = {
  IDLE: 'idle',
  SAVING: 'saving',
  SAVED: 'saved',
  FAILED: 'failed',
} as const
export type PrepNotesSaveStatus = (typeof PREP_NOTES_SAVE_STATUS)[keyof typeof PREP_NOTES_SAVE_STATUS]

/** What the clinician prepares for a visit, saved while it is typed. Leaving the page loses nothing. */
export function usePrepNotesDraft({ id, prepNotes }: Pick<VisitDetail, 'id' | 'prepNotes'>) {
  const [value, setValue] = useState(prepNotes ?? '')
  const [status, setStatus] = useState<PrepNotesSaveStatus>(PREP_NOTES_SAVE_STATUS.IDLE)
  const { mutateAsync: updateVisit } = useUpdateVisit()

  const [draft] = useState(() => {
    const delayed = createDelayedSave(async (text) => {
      const outcome = await updateVisit({ id, prepNotes: text }).then(
        () => PREP_NOTES_SAVE_STATUS.SAVED,
        (error: unknown) => {
          if (isPrepNotesLockedError(error)) {
            void queryClient.invalidateQueries({ queryKey: visitKeys.detail(id) })
          }
          return PREP_NOTES_SAVE_STATUS.FAILED
        },
      )
      // Nothing is called saved while later words wait.
      if (!delayed.isWaiting()) setStatus(outcome)
    }, SAVE_AFTER_MS)
    return delayed
  })
  useEffect(() => () => void draft.flush(), [draft])

  // A reload or a closed tab also ends a save that is on its way.
  const saveOnLeave = useEffectEvent(() => {
    const isSaved = status === PREP_NOTES_SAVE_STATUS.IDLE || status === PREP_NOTES_SAVE_STATUS.SAVED
    if (!isSaved) void updateVisitOnLeave({ id, prepNotes: value }).catch(() => {})
  })
  useEffect(() => {
    const leave = () => saveOnLeave()
    window.addEventListener('pagehide', leave)
    return () => window.removeEventListener('pagehide', leave)
  }, [])

  return {
    value,
    status,
    flush: draft.flush,
    change: (text: string) => {
      setValue(text)
      setStatus(PREP_NOTES_SAVE_STATUS.SAVING)
      draft.schedule(text)
    },
  }
}
export type PrepNotesDraft = ReturnType<typeof usePrepNotesDraft>
