import { Link } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { SidebarUpdateBanner } from '@/components/app-update/sidebar-update-banner'
import { Icons } from '@/components/kit/foundations/icons'
import { isDesktopApp } from '@/config/environment/client-persona'
import { t } from '@/i18n'
import { openDesktopApp } from '@/services/desktop-app'
import { closeMobileSidebar } from '@/services/layout'
import { useReferralSummary } from '@/services/referrals'
import { openSupportChat } from '@/services/support-chat'
import { canEarnReferralCredit, useClinicTeam } from '@/services/teams'
import { isDesktopOs } from '@/utils/client-environment'
import { SidebarItem } from './sidebar-item'

type SidebarUtilityNavProps = {
  collapsed: boolean
  isSettingsOnly?: boolean
  /** The desktop application was asked for, but there seems to be none on this computer. */
  onDesktopAppMissing: () => void
}

export function SidebarUtilityNav({
  collapsed,
  isSettingsOnly = false,
  onDesktopAppMissing,
}: SidebarUtilityNavProps) {
  const isSettled = useIsExpansionSettled(collapsed)
  return (
    <>
      <SidebarUpdateBanner collapsed={!isSettled} />
      <nav aria-label="Utility navigation" className="grid gap-0.5">
        {!isSettingsOnly && <ReferralLink collapsed={collapsed} />}
        {!isSettingsOnly && !isDesktopApp() && isDesktopOs() && (
          <SidebarItem
            icon={Icons.Download}
            label={t('sidebar.getDesktopApp')}
            isFolded={collapsed}
            onClick={() => {
              closeMobileSidebar()
              openDesktopApp(onDesktopAppMissing)
            }}
          />
        )}
        <SidebarItem
          icon={Icons.MessageCircle}
          label={t('sidebar.contactSupport')}
          isFolded={collapsed}
          onClick={() => {
            closeMobileSidebar()
            openSupportChat()
          }}
        />
      </nav>
    </>
  )
}

const EXPANSION_MS = 300

/** Text that appears while the column still grows would jump from line to line. */
function useIsExpansionSettled(isCollapsed: boolean) {
  const [isSettled, setSettled] = useState(false)
  useEffect(() => {
    if (isCollapsed) return undefined
    const timer = setTimeout(() => setSettled(true), EXPANSION_MS)
    return () => {
      clearTimeout(timer)
      setSettled(false)
    }
  }, [isCollapsed])
  return isSettled && !isCollapsed
}

function ReferralLink({ collapsed }: { collapsed: boolean }) {
  const { data: team } = useClinicTeam()
  const { data: summary } = useReferralSummary()
  if (!summary) return null
  const earnsCredit = canEarnReferralCredit(team?.role ?? null)
  return (
    <SidebarItem
      icon={Icons.Gift}
      label={t(earnsCredit ? 'sidebar.earnReferral' : 'sidebar.referColleague')}
      isFolded={collapsed}
      asChild
    >
      <Link to="/settings/referrals" onClick={closeMobileSidebar} />
    </SidebarItem>
  )
}
