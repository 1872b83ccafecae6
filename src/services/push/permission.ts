import { useSyncExternalStore } from 'react'
import { isPushSupported } from './worker'

type PushPermission = NotificationPermission | 'unsupported'

export const getNotificationPermission = (): PushPermission =>
  isPushSupported() ? Notification.permission : 'unsupported'

export const askNotificationPermission = async (): Promise<PushPermission> =>
  isPushSupported() ? Notification.requestPermission() : 'unsupported'

/** Follows what is decided in a prompt of this page as well as in the browser's own settings. */
export const useNotificationPermission = () =>
  useSyncExternalStore(watchPermission, getNotificationPermission)

function watchPermission(onChange: () => void) {
  const watch = new AbortController()
  const listen = (status: PermissionStatus) =>
    status.addEventListener('change', onChange, { signal: watch.signal })
  // Where the browser doesn't tell, the next visit finds out.
  navigator.permissions?.query({ name: 'notifications' }).then(listen, () => {})
  return () => watch.abort()
}
