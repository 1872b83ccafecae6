import { ExtensionInstallDialog } from '@/components/browser-extension/extension-install-dialog'
import { ExtensionWelcomeDialog } from '@/components/browser-extension/extension-welcome-dialog'
import { AnalyticsSourceProvider } from '@/services/analytics'
import { useExtensionInstallTracking } from '@/services/browser-extension'
import { SOURCE } from '@desktop/analytics-source'

/** All that the browser extension asks for, and the way to install it. Browsers only. */
export const ExtensionSourceScope = () => (
  <AnalyticsSourceProvider value={SOURCE.EXTENSION}>
    <ExtensionWork />
    <ExtensionInstallDialog />
    <ExtensionWelcomeDialog />
  </AnalyticsSourceProvider>
)

function ExtensionWork() {
  useExtensionInstallTracking()
  return null
}
