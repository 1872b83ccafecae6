import type { ExtensionAlertKind, ReminderAction } from './types'

/** Something that the extension may show in place of the system's notification. */
export interface ExtensionAlert {
  kind: ExtensionAlertKind
  /** When it happens or happened, in milliseconds. */
  at: number
  name?: string
  /** Comes back when the clinician chooses the alert's action. */
  reminderId?: string
  reminderAction?: ReminderAction
}

/**
 * Asks an installed extension to show the alert, and says at most once whether it does. This page has no port to one,
 * so each alert is its own to show.
 */
export function offerAlertToExtension(
  _alert: ExtensionAlert,
  answer: (offer: { extensionShowsIt: boolean }) => void,
) {
  answer({ extensionShowsIt: false })
}
