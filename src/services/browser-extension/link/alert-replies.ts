const APP_ALERT_REPLY_TIMEOUT_MS = 2_000

/** Alerts that the extension has been asked to show, and who waits for its word. */
const waiting = new Map<string, (popupShown: boolean) => void>()

/** Whether the extension's popup shows the alert; null when it does not answer in time. */
export const replyToAlert = (alertId: string): Promise<boolean | null> =>
  new Promise((resolve) => {
    const settle = (popupShown: boolean | null) => {
      clearTimeout(timer)
      waiting.delete(alertId)
      resolve(popupShown)
    }
    const timer = setTimeout(() => settle(null), APP_ALERT_REPLY_TIMEOUT_MS)
    waiting.set(alertId, settle)
  })

export const settleAlert = (alertId: string, popupShown: boolean) => waiting.get(alertId)?.(popupShown)
