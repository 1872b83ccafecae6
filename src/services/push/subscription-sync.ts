import { useEffect } from 'react'
import { z } from 'zod'
import { useNotificationPreferences } from '@/services/notifications'
import { useMe } from '@/services/users'
import { useNotificationPermission } from './permission'
import { closePushNotifications } from './notifications'
import {
  deletePushSubscription,
  removeWebPushSubscription,
  storePushSubscription,
} from './stored-subscription'
import { subscribeToWebPush } from './subscription'
import { isWebPushAvailable } from './worker'

/** Sent by the service worker when the browser has replaced its subscription. */
const changeSchema = z.object({
  type: z.literal('push-subscription-change'),
  oldEndpoint: z.string().nullable(),
})

type Sync = { preSessionEnabled: boolean; oldEndpoint?: string | null; signal: AbortSignal }

/** Without a subscription the pages still remind; only a closed application stays silent. */
async function syncSubscription({ preSessionEnabled, oldEndpoint, signal }: Sync) {
  try {
    const subscription = await subscribeToWebPush()
    if (signal.aborted) return
    await storePushSubscription({ ...subscription, preSessionEnabled })
    if (oldEndpoint && oldEndpoint !== subscription.endpoint) await deletePushSubscription(oldEndpoint)
  } catch {
    // The next visit tries again.
  }
}

/** Gives the function that ends it. */
function keepSubscriptionInSync(preSessionEnabled: boolean): () => void {
  const watch = new AbortController()
  const { signal } = watch
  const onMessage = ({ data }: MessageEvent) => {
    const change = changeSchema.safeParse(data).data
    if (change) void syncSubscription({ preSessionEnabled, oldEndpoint: change.oldEndpoint, signal })
  }
  navigator.serviceWorker.addEventListener('message', onMessage, { signal })
  void syncSubscription({ preSessionEnabled, signal })
  return () => watch.abort()
}

/** Lets the backend reach this browser while its user may be reminded there, and no longer. */
export function usePushSubscriptionSync(mayBeReminded: boolean) {
  const { data: userId } = useMe({ select: ({ id }) => id })
  const permission = useNotificationPermission()
  const { enabled: preSessionEnabled } = useNotificationPreferences().preSession
  // Somebody else may have signed in through another tab: the browser is theirs from then on.
  const isReachable = mayBeReminded && isWebPushAvailable() && permission === 'granted'
  const reachableUserId = isReachable ? userId : undefined
  useEffect(
    () => (reachableUserId === undefined ? undefined : keepSubscriptionInSync(preSessionEnabled)),
    [reachableUserId, preSessionEnabled],
  )
  useEffect(() => {
    if (mayBeReminded) return
    void removeWebPushSubscription()
    void closePushNotifications().catch(() => {})
  }, [mayBeReminded])
}
