import type { ExtensionAlert } from './messages/app-messages'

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
