export { isWebPushAvailable } from './worker'
export { askNotificationPermission, getNotificationPermission, useNotificationPermission } from './permission'
export { closePushNotifications, showPushNotification } from './notifications'
export { usePushSubscriptionSync } from './subscription-sync'
