import { queryClient } from '@/config/queries/query-client'
import { BROWSER_EXTENSION_CAPABILITY } from '../constants'
import type { ExtensionAlert } from '../messages/app-messages'
import { hasExtensionCapability } from '../status/extension-status'
import { extensionStatusQuery } from '../status/status-query'
import { replyToAlert } from './alert-replies'
import { isExtensionPortOpen, postToExtensionPort } from './port'

/** Whether the extension opened its popup for the alert; null when it did not answer. */
function sendAppAlert(alert: ExtensionAlert): Promise<boolean | null> {
  const alertId = crypto.randomUUID()
  const reply = replyToAlert(alertId)
  return postToExtensionPort({ type: 'app-alert', alertId, alert }) ? reply : Promise.resolve(null)
}

const canTakeAlerts = () =>
  isExtensionPortOpen() &&
  hasExtensionCapability(
    queryClient.getQueryData(extensionStatusQuery.queryKey),
    BROWSER_EXTENSION_CAPABILITY.ALERTS,
  )

/**
 * Asks an installed extension to show the alert, and says at most once whether it does. There is no answer when its
 * popup has come up while nobody sees this page: then everything is said.
 */
export function offerAlertToExtension(
  alert: ExtensionAlert,
  answer: (offer: { extensionShowsIt: boolean }) => void = () => {},
) {
  if (!canTakeAlerts()) {
    answer({ extensionShowsIt: false })
    return
  }
  void sendAppAlert(alert).then((popupShown) => {
    if (popupShown && document.visibilityState === 'hidden') return
    answer({ extensionShowsIt: popupShown !== null })
  })
}
