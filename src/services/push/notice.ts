import type { NotificationRequest } from '@/service-worker/messages'
import { offerAlertToExtension, type ExtensionAlert } from '@/services/browser-extension'
import { closePushNotifications, showPushNotification } from './notifications'

interface Notice {
  /** The card on this page, with its sound. */
  showInApp: () => void
  /** In front of whatever the clinician looks at. Null where the page alone may tell. */
  system: Omit<NotificationRequest, 'type'> | null
  alert: ExtensionAlert
}

/** Tells something once, where it is seen: the extension's alert comes first, then the system's, then the page's. */
export function showNotice({ showInApp, system, alert }: Notice) {
  offerAlertToExtension(alert, ({ extensionShowsIt }) => {
    if (extensionShowsIt || !system) showInApp()
    else void showSystemOrInAppNotification({ showInApp, system })
  })
}

/** Tells what the extension has no alert for. */
export async function showSystemOrInAppNotification({
  showInApp,
  system,
}: Pick<Notice, 'showInApp'> & { system: NonNullable<Notice['system']> }) {
  if (await showPushNotification(system)) return
  showInApp()
  await closePushNotifications(system.tag).catch(() => {})
}
