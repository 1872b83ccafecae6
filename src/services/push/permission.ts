import { useSyncExternalStore } from 'react'
import { isPushSupported } from './worker'

type PushPermission = NotificationPermission | 'unsupported'

export const getNotificationPermission = (): PushPermission =>
  isPushSupported() ? Notification.permission : 'unsupported'

const watchers = new Set<() => void>()

export async function askNotificationPermission(): Promise<PushPermission> {
  const permission = isPushSupported() ? await Notification.requestPermission() : 'unsupported'
  for (const onChange of watchers) onChange()
  return permission
}

/** Follows what is decided in a prompt of this page as well as in the browser's own settings. */
export const useNotificationPermission = () => useSyncExternalStore(watchPermission, permissionAtLastChange)

/** Each reading waits for another process of the browser: too long for every drawing. */
let known: PushPermission | undefined
const permissionAtLastChange = () => (known ??= getNotificationPermission())

function watchPermission(tell: () => void) {
  const watch = new AbortController()
  known = undefined
  const onChange = () => {
    known = undefined
    tell()
  }
  watchers.add(onChange)
  // Not every browser tells of changes, and the clinician may come back from its settings.
  window.addEventListener('focus', onChange, { signal: watch.signal })
  const listen = (status: PermissionStatus) =>
    status.addEventListener('change', onChange, { signal: watch.signal })
  navigator.permissions?.query({ name: 'notifications' }).then(listen, () => {})
  return () => {
    watchers.delete(onChange)
    watch.abort()
  }
}
