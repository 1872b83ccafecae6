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

/** Events go from the week at once, with every repeat; the backend remembers them from then on. */
export function useHiddenEvents() {
  const [hiddenKeys, setHiddenKeys] = useState<ReadonlySet<string>>(() => new Set())
  const { mutateAsync: dismissEvent } = useDismissCalendarEvent()
  const { mutateAsync: restoreEvent } = useRestoreCalendarEvent()

  const hide = (event: CalendarEventDismissal) => setHiddenKeys((keys) => new Set(keys).add(keyOf(event)))
  const show = (event: CalendarEventDismissal) =>
    setHiddenKeys((keys) => new Set([...keys].filter((key) => key !== keyOf(event))))

  async function dismiss(event: CalendarEventDismissal) {
    hide(event)
    try {
      await dismissEvent(event)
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
      hide(event)
      toast.error(t('visits.calendar.event.restoreFailed'))
    }
  }

  return { hiddenKeys, dismiss: (event: CalendarEvent) => void dismiss(toDismissal(event)), restore }
}

const keyOf = ({ eventId: id, ...event }: CalendarEventDismissal) => calendarEventSeriesKey({ id, ...event })

const toDismissal = ({ calendarId, id, seriesId }: CalendarEvent) => ({ calendarId, eventId: id, seriesId })
