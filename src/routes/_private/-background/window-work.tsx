import { MoveToApplicationsDialog } from '@/components/app-update/move-to-applications-dialog'
import { UpdateRequiredScreen } from '@/components/app-update/update-required-screen'
import { BetweenSessions } from '@/components/live-session/between-sessions'
import { useDesktopUpdateWork } from '@/services/app-update'
import { useDesktopConnectorClaim, useDesktopDrivePickedListener } from '@/services/connectors'
import { useDesktopCalendarClaim, useDesktopCalendarConnectedListener } from '@/services/google-calendar'
import { getLiveVisitState } from '@/services/live-session'
import { useTellShellOfUnfinishedWork } from '@/services/unfinished-work'
import { useDesktopVisitSync } from '@/services/visits'
import { useFollowWorkspace } from '@/services/workspace'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

/** Keeps this window in step with the desktop application's others, also while nobody is signed in. */
export function WindowWork() {
  useFollowWorkspace()
  useDesktopVisitSync(getLiveVisitState)
  useTellShellOfUnfinishedWork()
  useDesktopCalendarClaim()
  useDesktopCalendarConnectedListener()
  useDesktopConnectorClaim()
  useDesktopDrivePickedListener()
  return IS_DESKTOP_APP ? <DesktopUpdates /> : null
}

/** Over every screen of the main window, the sign-in page too. */
function DesktopUpdates() {
  useDesktopUpdateWork()
  return (
    <>
      <BetweenSessions>
        <UpdateRequiredScreen />
      </BetweenSessions>
      <MoveToApplicationsDialog />
    </>
  )
}
