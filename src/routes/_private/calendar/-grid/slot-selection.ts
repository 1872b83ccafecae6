import type { Ref } from 'react'
import type { CalendarSlot } from '@/components/schedule/slot'
import type { Visit } from '@/services/visits'

/** The session that is being scheduled, as the grid draws it, and what the grid reports of it. */
export type SlotSelection = {
  slot: CalendarSlot | null
  title: string
  /** Its draft stands in for it. */
  editingVisitId: number | null
  /** Receives the draft's block. */
  slotRef: Ref<HTMLDivElement>
  onPick: (slot: CalendarSlot) => void
  onEditVisit: (visit: Visit) => void
}
