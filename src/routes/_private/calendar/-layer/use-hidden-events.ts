import { useState } from 'react'
import { toast } from 'sonner'
import { t } from '@/i18n'
import {
  calendarEventSeriesKey,
  useDismissCalendarEvent,
  useRestoreCalendarEvent,
  type CalendarEvent,
  type CalendarEventDismissal,
} from '@/services/google-calendar'
import { undoable } from '@/utils/undoable'

/** Events go from the week at once, with every repeat; the backend leaves them out from then on. */
export function useHiddenEvents() {
  /** What was read before this time may still hold the event. After it, another device may have shown it again. */
  const [hiddenUntil, setHiddenUntil] = useState<ReadonlyMap<string, number>>(() => new Map())
  const { mutateAsync: dismissEvent } = useDismissCalendarEvent()
  const { mutateAsync: restoreEvent } = useRestoreCalendarEvent()

  const hide = (event: CalendarEventDismissal, until: number) =>
    setHiddenUntil((events) => new Map(events).set(keyOf(event), until))
  const show = (event: CalendarEventDismissal) => hide(event, 0)

  async function dismiss(event: CalendarEventDismissal) {
    hide(event, Infinity)
    try {
      await dismissEvent(event)
      hide(event, Date.now())
    } catch {
      show(event)
      toast.error(t('visits.calendar.event.hideFailed'))
      return
    }
    toast.success(
      t(event.seriesId ? 'visits.calendar.event.hiddenSeriesToast' : 'visits.calendar.event.hiddenToast'),
      undoable(t('visits.calendar.event.undo'), () => restore(event)),
    )
  }

  async function restore(event: CalendarEventDismissal) {
    show(event)
    try {
      await restoreEvent(event)
    } catch {
      hide(event, Date.now())
      toast.error(t('visits.calendar.event.restoreFailed'))
    }
  }

  return {
    /** The events to leave out of what was read at a time. */
    hiddenKeysAt: (readAt: number) =>
      new Set([...hiddenUntil.keys()].filter((key) => readAt < (hiddenUntil.get(key) ?? 0))),
    dismiss: (event: CalendarEvent) => void dismiss(toDismissal(event)),
    restore,
  }
}

const keyOf = ({ eventId: id, ...event }: CalendarEventDismissal) => calendarEventSeriesKey({ id, ...event })

const toDismissal = ({ calendarId, id, seriesId }: CalendarEvent) => ({ calendarId, eventId: id, seriesId })
