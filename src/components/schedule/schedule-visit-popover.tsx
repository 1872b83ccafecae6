import { useEffect, useRef, type ReactNode } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Popover } from '@/components/kit/overlays/popover'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'
import { findFocusNear, placeOf, type FocusPlace } from '@/utils/focus-and-presses/focus-place'
import {
  getSchedulePopoverPlacement,
  SCHEDULE_POPOVER_COLLISION_PADDING,
  SCHEDULE_POPOVER_OFFSET,
  SCHEDULE_POPOVER_WIDTH,
} from './schedule-popover-placement'
import { ScheduleVisitFormBody } from './schedule-visit-form-body'
import { useScheduleVisitForm, type ScheduleVisitFormOptions } from './use-schedule-visit-form'

type ScheduleVisitPopoverProps = Omit<ScheduleVisitFormOptions, 'onSaved'> & {
  /** The picked slot, as the calendar draws it. */
  anchor: HTMLElement
  onClose: () => void
}

/** The form for a session on the calendar. Open for as long as it is mounted. */
export function ScheduleVisitPopover({ anchor, onClose, ...options }: ScheduleVisitPopoverProps) {
  const form = useScheduleVisitForm({ ...options, onSaved: onClose })
  const isBusy = form.isSaving || form.patientModal.open
  const Layer = useIsMobile() ? ScheduleDialog : BesideSlot
  return (
    <>
      <Layer
        anchor={anchor}
        title={t(form.isEditing ? 'visits.actions.editTitle' : 'visits.calendar.quickCreate.scheduleTitle')}
        isNew={!form.isEditing}
        isBusy={isBusy}
        onClose={onClose}
        onOpened={form.focusTitle}
      >
        <ScheduleVisitFormBody form={form} />
      </Layer>
      <PatientFormDialog {...form.patientModal} />
    </>
  )
}

type LayerProps = {
  anchor: HTMLElement
  title: string
  isNew: boolean
  isBusy: boolean
  onClose: () => void
  onOpened: () => void
  children: ReactNode
}

const ScheduleDialog = ({ title, isBusy, onClose, children }: LayerProps) => (
  <Dialog.Root open onOpenChange={(isOpen) => !isOpen && !isBusy && onClose()}>
    <Dialog.Content isDismissible={!isBusy} aria-describedby={undefined}>
      <Dialog.Header>
        <Dialog.Title>{title}</Dialog.Title>
      </Dialog.Header>
      {children}
    </Dialog.Content>
  </Dialog.Root>
)

function BesideSlot({ anchor, title, isNew, isBusy, onClose, onOpened, children }: LayerProps) {
  const place = useRef<FocusPlace>(undefined)
  useEffect(() => {
    place.current = placeOf(anchor)
  })
  function cancel() {
    const day = anchor.parentElement?.querySelector<HTMLElement>(DAY)
    if (isNew && day) place.current = placeOf(day)
    onClose()
  }
  const side = getSchedulePopoverPlacement(anchor.getBoundingClientRect(), window.innerWidth)
  return (
    <Popover.Root open onOpenChange={(isOpen) => !isOpen && !isBusy && cancel()}>
      <Popover.Anchor virtualRef={{ current: side === 'right' ? topOfCalendarAt(anchor) : anchor }} />
      <Popover.Content
        aria-label={title}
        side={side}
        align={side === 'right' ? 'start' : 'center'}
        sideOffset={SCHEDULE_POPOVER_OFFSET}
        collisionPadding={SCHEDULE_POPOVER_COLLISION_PADDING}
        // Reminders lie above it.
        className="z-40 max-w-[calc(100vw-2rem)]"
        style={{ width: SCHEDULE_POPOVER_WIDTH }}
        onOpenAutoFocus={(event) => {
          event.preventDefault()
          onOpened()
        }}
        onCloseAutoFocus={(event) => {
          event.preventDefault()
          // A session now stands where the slot was, or the day is as before.
          const isFocusTaken = document.activeElement !== document.body
          if (place.current && !isFocusTaken) findFocusNear(place.current)?.focus({ preventScroll: true })
        }}
        // Only a press elsewhere leaves the form; the focus may wander, to the new patient's dialog for example.
        onFocusOutside={(event) => event.preventDefault()}
        onPointerDownOutside={(event) => {
          const { target } = event.detail.originalEvent
          if (isBusy || (target instanceof Element && target.closest(KEEPS_OPEN))) event.preventDefault()
        }}
      >
        <header className="mb-4 flex items-center justify-between gap-4">
          <h2 className="text-lg font-semibold">{title}</h2>
          <IconButton
            size="sm"
            icon={<Icons.Close />}
            aria-label={t('common.close')}
            disabled={isBusy}
            onClick={cancel}
          />
        </header>
        {children}
      </Popover.Content>
    </Popover.Root>
  )
}

const DAY = '[data-calendar-slot-layer]'

/** Another slot can be picked while the form is open, and a notice can be closed. */
const KEEPS_OPEN = [
  DAY,
  '[data-sonner-toaster]',
  '[data-slot=notification-popup]',
  '[data-slot=dialog-overlay]',
].join()

/** The form hangs from the top of the calendar, beside the day of the slot. */
const topOfCalendarAt = (slot: Element) => ({
  contextElement: slot,
  getBoundingClientRect: () => {
    const { left, width, top } = slot.getBoundingClientRect()
    const frame = slot.closest('[data-calendar-frame]')
    return new DOMRect(left, frame?.getBoundingClientRect().top ?? top, width, 0)
  },
})
