import { ExtensionInstallDialog } from '@/components/browser-extension/extension-install-dialog'
import { ExtensionWelcomeDialog } from '@/components/browser-extension/extension-welcome-dialog'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { BetweenSessions } from '@/components/live-session/between-sessions'
import { AnalyticsSourceProvider } from '@/services/analytics'
import { useReminderMeetingOpener } from '@/services/appointments'
import { useExtensionInstallTracking } from '@/services/browser-extension'
import { useExtensionSessions } from '@/services/live-session'
import { SOURCE } from '@desktop/analytics-source'

/** All that the browser extension asks for, and the way to install it. Browsers only. */
export const ExtensionSourceScope = () => (
  <AnalyticsSourceProvider value={SOURCE.EXTENSION}>
    <ExtensionWork />
    <ExtensionInstallDialog />
    <BetweenSessions>
      <ExtensionWelcomeDialog />
    </BetweenSessions>
  </AnalyticsSourceProvider>
)

function ExtensionWork() {
  useExtensionInstallTracking()
  useReminderMeetingOpener()
  return <ActiveSessionConfirmDialog {...useExtensionSessions()} />
}
