/** From the worker to the pages of the application. */
export type WorkerMessage =
  /** A reminder arrived while this page has the focus: it shows the reminder itself. */
  | { type: 'pre-session-push'; openUrl: string }
  /** Somebody clicked a reminder, and this page was brought to the front for it. */
  | { type: 'pre-session-open'; openUrl: string }
  | { type: 'push-subscription-change'; oldEndpoint: string | null }

/** From a page to the worker, with a port that takes `NotificationShown`. */
export type NotificationRequest = {
  type: 'show-notification'
  title: string
  body: string
  /** A later notification with the same tag replaces the earlier one. */
  tag: string
  openUrl: string
  silent?: boolean
}

export type NotificationShown = { shown: boolean }
