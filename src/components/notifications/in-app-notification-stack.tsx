import { AnimatePresence } from 'motion/react'
import { useLiveVisitStore, useVisitStatus } from '@/services/live-session'
import {
  dismissInAppNotification,
  notificationKey,
  useInAppNotifications,
  type InAppNotification,
} from '@/services/notifications'
import { useTabIndicators } from '@/services/tab-indicators'
import { isLiveVisitStatus } from '@/services/visits'
import { SessionAlertPopup } from './session-alert-popup'

/**
 * The browser's cards above every page, the oldest on top. They leave the buttons of the page header free. In the
 * desktop application the shell shows them.
 */
export function InAppNotificationStack() {
  const notifications = useInAppNotifications()
  useTabIndicators({
    notifications,
    isSessionLive: isLiveVisitStatus(useVisitStatus()),
    isSessionInterrupted: useLiveVisitStore((live) => live.sessionInterrupted),
  })
  return (
    <div className="pointer-events-none fixed inset-x-4 top-16 z-50 flex flex-col gap-2 sm:left-auto sm:w-96">
      <AnimatePresence initial={false}>
        {notifications.map((notification) => (
          <div key={notificationKey(notification)} className="pointer-events-auto">
            <NotificationCard notification={notification} />
          </div>
        ))}
      </AnimatePresence>
    </div>
  )
}

function NotificationCard({ notification }: { notification: InAppNotification }) {
  if (notification.kind !== 'session-alert') return null
  const { type, title, body } = notification
  return (
    <SessionAlertPopup
      notificationType={type}
      title={title}
      body={body}
      onDismiss={() => dismissInAppNotification(type)}
    />
  )
}
