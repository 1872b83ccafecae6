import { toast } from 'sonner'
import { t } from '@/i18n'
import { useCreateVisit } from '@/services/visits'
import type { CardCalendarEvent } from '@desktop/bridge-records'
import { isSessionStartPending, withSessionStartPending } from './session-start-pending'
import { buildVisitFromCalendarEvent } from './start-from-event'
import { useMayOpenSessionPage, useOpenSessionPage } from './start-visit-session'

/** Makes a visit out of a calendar event, at the event's time, and opens its session page without recording. */
export function useOpenCalendarEventAsVisit() {
  const { mutateAsync: createVisit, isPending: isOpening } = useCreateVisit()
  const mayOpenSessionPage = useMayOpenSessionPage()
  const openSessionPage = useOpenSessionPage()

  async function open(event: CardCalendarEvent) {
    if (isSessionStartPending() || !(await mayOpenSessionPage())) return
    try {
      await withSessionStartPending(async () => {
        const { id } = await createVisit(buildVisitFromCalendarEvent(event))
        openSessionPage(id)
      })
    } catch {
      toast.error(t('newVisit.errors.open'))
    }
  }

  return { open, isOpening }
}
