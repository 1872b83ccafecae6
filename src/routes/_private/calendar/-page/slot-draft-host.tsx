import { useLayoutEffect, useState, type ReactNode } from 'react'
import { ScheduleVisitPopover } from '@/components/schedule/schedule-visit-popover'
import { scrollIntoViewCentered } from './scroll-into-view-centered'
import type { SlotDraftState } from './use-slot-draft'
import { VisitsCalendar } from './visits-calendar'

type SlotDraftHostProps = { state: SlotDraftState; layerConnectSlot: ReactNode }

/** The calendar, and beside the slot that was picked on it the form. */
export function SlotDraftHost({ state, layerConnectSlot }: SlotDraftHostProps) {
  const { draft, currentDate, setCurrentDate } = state
  // The form stays, with all that is typed in it, even when the week that it leads to cannot be shown.
  const [anchor, setAnchor] = useState<HTMLDivElement | null>(null)
  if (anchor && !draft) setAnchor(null)
  const slot = draft?.slot

  useLayoutEffect(() => {
    if (anchor && slot) scrollIntoViewCentered(anchor)
  }, [anchor, slot])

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
          slotRef: (block) => {
            if (block) setAnchor(block)
          },
          onPick: state.pickSlot,
          onEditVisit: state.openForVisit,
        }}
      />
      {draft && anchor && (
        <ScheduleVisitPopover
          key={draft.editingVisit?.id ?? 'new'}
          anchor={anchor}
          slot={draft.slot}
          patientId={draft.patientId}
          visit={draft.editingVisit}
          isSaving={state.isSaving}
          onSavingChange={state.setSaving}
          onSlotChange={state.setSlot}
          onTitleChange={state.setTitle}
          onClose={state.close}
        />
      )}
    </>
  )
}
