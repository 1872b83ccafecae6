import { Outlet, useLocation } from '@tanstack/react-router'
import { ContextRail } from '@/components/navigation/context-rail'
import { PrimarySidebar } from '@/components/navigation/primary-sidebar'
import { isSettingsOnlyRole, useClinicTeam } from '@/services/teams'
import { BackgroundWork } from '../-background/background-work'
import { GlobalPieces } from '../-background/global-pieces'
import { MobileHeader } from './mobile-header'

/** These pages stand alone: somebody is setting up a team, or has to sign an agreement first. */
const BARE_PATHS = ['/team/', '/access-restricted']

/** The frame around every signed-in page. */
export function PrivateLayout() {
  const path = useLocation({ select: ({ pathname }) => pathname })
  const { data: team } = useClinicTeam()
  const showsAppShell = !BARE_PATHS.some((bare) => path.startsWith(bare))
  const isSettingsOnly = isSettingsOnlyRole(team?.role)
  return (
    <div data-shell className="flex h-dvh overflow-hidden">
      <BackgroundWork />
      {showsAppShell && <PrimarySidebar isSettingsOnly={isSettingsOnly} />}
      {showsAppShell && !isSettingsOnly && <ContextRail />}
      <div className="relative flex min-w-0 grow flex-col">
        {showsAppShell && <MobileHeader />}
        <div id="content-overlay-root" />
        <main data-shell-ground className="flex min-h-0 grow flex-col overflow-y-auto">
          <Outlet />
        </main>
      </div>
      <GlobalPieces />
    </div>
  )
}
