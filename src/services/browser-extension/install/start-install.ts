import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { ExtensionOfferEntryPoint } from '@/config/analytics/values'
import { env } from '@/config/environment/env'
import { getAuthStoreState } from '@/services/auth'
import { recordExtensionStoreOpened } from '@/services/users'
import { openExtensionInstall } from './install-dialogs'

export function openExtensionStorePage() {
  if (getAuthStoreState().isAuthenticated) recordExtensionStoreOpened().catch(() => {})
  window.open(env.BROWSER_EXTENSION_STORE_URL, '_blank', 'noopener,noreferrer')
}

/** The store installs the extension, the dialog on this page shows the way there and sees it arrive. */
export function startExtensionInstall(entryPoint: ExtensionOfferEntryPoint) {
  track(ANALYTICS_EVENT.EXTENSION_OFFER_CLICKED, { entry_point: entryPoint })
  openExtensionStorePage()
  openExtensionInstall(entryPoint)
  track(ANALYTICS_EVENT.EXTENSION_INSTALL_MODAL_OPENED, { entry_point: entryPoint })
}
