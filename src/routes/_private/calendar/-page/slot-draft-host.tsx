import { useLayoutEffect, useState, type ReactNode } from 'react'
import { ScheduleVisitPopover } from '@/components/schedule/schedule-visit-popover'
import { scrollIntoViewCentered } from './scroll-into-view-centered'
import type { SlotDraftState } from './use-slot-draft'
import { VisitsCalendar } from './visits-calendar'

type SlotDraftHostProps = { state: SlotDraftState; layerConnectSlot: ReactNode }

/** The calendar, and beside the slot that was picked on it the form. */
export function SlotDraftHost({ state, layerConnectSlot }: SlotDraftHostProps) {
  const { draft, currentDate, setCurrentDate } = state
  const [block, setBlock] = useState<HTMLDivElement | null>(null)
  const slot = draft?.slot

  useLayoutEffect(() => {
    if (block && slot) scrollIntoViewCentered(block)
  }, [block, slot])

  return (
    <>
      <VisitsCalendar
        currentDate={currentDate}
        onDateChange={setCurrentDate}
        layerConnectSlot={layerConnectSlot}
        slotSelection={{
          slot: slot ?? null,
          title: draft?.title ?? '',
          editingVisitId: draft?.editingVisit?.id ?? null,
          slotRef: setBlock,
          onPick: state.pickSlot,
          onEditVisit: state.openForVisit,
        }}
      />
      {draft && block && (
        <ScheduleVisitPopover
          key={draft.editingVisit?.id ?? 'new'}
          anchor={block}
          slot={draft.slot}
          patientId={draft.patientId}
          visit={draft.editingVisit}
          onSlotChange={state.setSlot}
          onTitleChange={state.setTitle}
          onClose={state.close}
        />
      )}
    </>
  )
}
