import { useEffect, useRef } from 'react'
import { z } from 'zod'
import { useAddressRequest } from '@/hooks/use-address-request'
import { isWebPushAvailable } from '@/services/push'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { readPreSessionParam } from './push-reference'
import { createReminderWatch, type OpenedReminder } from './reminder-watch'

/** From the service worker: a reminder has arrived for the page that is looked at, or was clicked. */
const messageSchema = z.object({
  type: z.enum(['pre-session-push', 'pre-session-open']),
  openUrl: z.url(),
})

function listenToServiceWorker(onOpened: (reminder: OpenedReminder) => void, signal: AbortSignal) {
  if (!isWebPushAvailable()) return
  const onMessage = ({ data }: MessageEvent) => {
    const message = messageSchema.safeParse(data).data
    const pushReference = message && readPreSessionParam(new URL(message.openUrl).search)
    if (pushReference) onOpened({ pushReference, isChosen: message.type === 'pre-session-open' })
  }
  navigator.serviceWorker.addEventListener('message', onMessage, { signal })
}

/** Reminds the clinician in the browser. In the desktop application the shell does. */
export function usePreSessionReminders() {
  const watch = useRef<ReturnType<typeof createReminderWatch>>(null)
  useEffect(() => {
    if (IS_DESKTOP_APP) return undefined
    const begun = createReminderWatch()
    watch.current = begun
    listenToServiceWorker((reminder) => void begun.showOpened(reminder), begun.signal)
    return begun.end
  }, [])
  useAddressRequest({
    read: readPreSessionParam,
    drop: (search) => ({ ...search, pre_session: undefined }),
    follow: (pushReference) => void watch.current?.showOpened({ pushReference, isChosen: true }),
  })
}
