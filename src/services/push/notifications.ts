import type { NotificationRequest } from '@/service-worker/messages'
import { getNotificationPermission } from './permission'
import { findRegistration, isWebPushAvailable } from './worker'

const SHOW_NOTIFICATION_TIMEOUT_MS = 3_000

/** Without a tag all that the system shows. */
export async function closePushNotifications(tag = ''): Promise<void> {
  if (!isWebPushAvailable()) return
  const registration = await findRegistration()
  const shown = (await registration?.getNotifications({ tag })) ?? []
  for (const notification of shown) notification.close()
}

const isLookedAt = () => document.visibilityState === 'visible' && document.hasFocus()

const canShowPushNotification = () =>
  isWebPushAvailable() && getNotificationPermission() === 'granted' && !isLookedAt()

/** Whether the system shows the notification. Never fails: the page shows its own card when it doesn't. */
export async function showPushNotification(request: Omit<NotificationRequest, 'type'>): Promise<boolean> {
  if (!canShowPushNotification()) return false
  const registration = await findRegistration().catch(() => undefined)
  return registration?.active ? ask(registration.active, { type: 'show-notification', ...request }) : false
}

function ask(worker: ServiceWorker, request: NotificationRequest): Promise<boolean> {
  const { port1: answers, port2: port } = new MessageChannel()
  return new Promise<boolean>((resolve) => {
    answers.addEventListener('message', ({ data }) => resolve(data?.shown === true))
    answers.start()
    setTimeout(() => resolve(false), SHOW_NOTIFICATION_TIMEOUT_MS)
    worker.postMessage(request, [port])
  }).finally(() => answers.close())
}
