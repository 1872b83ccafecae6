import type { Ref } from 'react'
import type { CalendarSlot } from '@/components/schedule/slot'
import type { Visit } from '@/services/visits'

/** The session that is being scheduled, as the grid draws it, and what the grid reports of it. */
export type SlotSelection = {
  slot: CalendarSlot | null
  title: string
  /** The visit that is being edited: the calendar shows the draft in its place. */
  editingVisitId: number | null
  /** Receives the draft's block. */
  slotRef: Ref<HTMLDivElement>
  onPick: ((slot: CalendarSlot) => void) | null
  onEditVisit: (visit: Visit) => void
}
