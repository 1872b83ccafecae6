/** When a notice that asks for nothing goes away by itself. */
export const NOTIFICATION_AUTO_DISMISS_MS = 30_000
