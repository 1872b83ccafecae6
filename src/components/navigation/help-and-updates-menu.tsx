import { Link } from '@tanstack/react-router'
import { WhatsNewUnseenDot } from '@/components/announcements/whats-new-unseen-dot'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { useWhatsNew } from '@/services/announcements'
import { closeMobileSidebar } from '@/services/layout'
import { isSettingsOnlyRole, useClinicTeam } from '@/services/teams'

type HelpAndUpdatesMenuProps = { path: string; whatsNew: ReturnType<typeof useWhatsNew> }

export function HelpAndUpdatesMenu({ path, whatsNew }: HelpAndUpdatesMenuProps) {
  const { data: team } = useClinicTeam()
  const isInResourceCenter = path.startsWith('/resource-center')
  return (
    <DropdownMenu.Sub>
      <DropdownMenu.SubTrigger
        className={
          isInResourceCenter
            ? 'border-brand-border bg-brand-background-subtle text-brand-foreground-subtle'
            : undefined
        }
      >
        <DropdownMenu.ItemLeading>
          <Icons.CircleHelp />
        </DropdownMenu.ItemLeading>
        {t('sidebar.helpAndUpdates')}
        {whatsNew.hasUnseen && <WhatsNewUnseenDot className="self-center" />}
      </DropdownMenu.SubTrigger>
      <DropdownMenu.SubContent className="max-w-72">
        {!isSettingsOnlyRole(team?.role) && (
          <DropdownMenu.Item selected={isInResourceCenter} asChild>
            <Link to="/resource-center" onClick={closeMobileSidebar}>
              <DropdownMenu.ItemContent>
                <DropdownMenu.ItemTitle>{t('sidebar.resourceCenter')}</DropdownMenu.ItemTitle>
                <DropdownMenu.ItemDescription>
                  {t('sidebar.resourceCenterDescription')}
                </DropdownMenu.ItemDescription>
              </DropdownMenu.ItemContent>
            </Link>
          </DropdownMenu.Item>
        )}
        <DropdownMenu.Item asChild>
          <a href={whatsNew.url} target="_blank" rel="noreferrer" onClick={whatsNew.open}>
            <DropdownMenu.ItemContent>
              <DropdownMenu.ItemTitle>{t('whatsNew.label')}</DropdownMenu.ItemTitle>
              <DropdownMenu.ItemDescription>{t('whatsNew.description')}</DropdownMenu.ItemDescription>
            </DropdownMenu.ItemContent>
            {whatsNew.hasUnseen && (
              <DropdownMenu.ItemTrailing>
                <WhatsNewUnseenDot />
              </DropdownMenu.ItemTrailing>
            )}
          </a>
        </DropdownMenu.Item>
      </DropdownMenu.SubContent>
    </DropdownMenu.Sub>
  )
}
