import { isSameDay, parseISO } from 'date-fns'
import { useState } from 'react'
import type { CalendarSlot } from '@/components/schedule/slot'
import { useToday } from '@/hooks/use-now'
import { useCanRecordSessions } from '@/services/teams'
import type { Visit } from '@/services/visits'
import { draftOfVisit, newDraftAt, withPickedSlot, type SlotDraft } from './slot-draft'

/** The day that the calendar shows, and the session that is being scheduled on it. They go together. */
export function useSlotDraft() {
  const [currentDate, setCurrentDate] = useState(() => new Date())
  const [draft, setDraft] = useState<SlotDraft | null>(null)
  // The session stands where it was sent to, and a refusal finds the form with all that was typed in it.
  const [isSaving, setSaving] = useState(false)
  const canRecord = useCanRecordSessions()
  const today = useToday()
  const [lastToday, setLastToday] = useState(today)
  if (!isSameDay(today, lastToday)) {
    // Whoever left today on the screen over night finds today on it.
    setLastToday(today)
    if (!draft && isSameDay(currentDate, lastToday)) setCurrentDate(today)
  }
  const change = (changes: Partial<SlotDraft>) => setDraft((open) => open && { ...open, ...changes })
  return {
    currentDate,
    setCurrentDate,
    draft,
    isSaving,
    setSaving,
    /** On the calendar: what is shown stays. Null for whoever may have no session. */
    pickSlot: canRecord
      ? (slot: CalendarSlot) => !isSaving && setDraft((open) => withPickedSlot(open, slot))
      : null,
    openAtNow: (patientId: number | null) => {
      if (!canRecord || isSaving) return
      const now = new Date()
      setDraft((open) => newDraftAt(now, open, patientId))
      setCurrentDate(now)
    },
    openForVisit: (visit: Visit) => {
      if (isSaving) return
      setDraft(draftOfVisit(visit))
      setCurrentDate(new Date(visit.startDate))
    },
    /** In the form: the calendar follows. */
    setSlot: (slot: CalendarSlot) => {
      change({ slot })
      setCurrentDate(parseISO(slot.date))
    },
    setTitle: (title: string) => change({ title }),
    close: () => setDraft(null),
  }
}
export type SlotDraftState = ReturnType<typeof useSlotDraft>
