import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { MobileStickyAction, mobileStickyActionOffset } from '@/components/kit/actions/mobile-sticky-action'
import { Icons } from '@/components/kit/foundations/icons'
import { ChangeListItem } from '@/components/kit/status/change-list-item'
import { TeamDemoAnimation } from '@/components/teams/team-demo-animation'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'

const TEAM_BENEFITS = [
  { key: 'patients', icon: Icons.Users },
  { key: 'templates', icon: Icons.LayoutTemplate },
  { key: 'baa', icon: Icons.ShieldCheck },
  { key: 'itAdmin', icon: Icons.UserPlus },
] as const

/** What a team would bring to somebody who works alone. */
export function NoTeam() {
  const isMobile = useIsMobile()
  return (
    <div className={mobileStickyActionOffset}>
      <div className="grid items-center gap-10 md:grid-cols-2">
        <div className="grid justify-items-start gap-8">
          <ul className="grid gap-5">
            {TEAM_BENEFITS.map(({ key, icon }) => (
              <ChangeListItem key={key} icon={icon} variant="plain">
                <p className="font-semibold">{t(`teams.settings.noTeam.benefits.${key}.title`)}</p>
                <p className="text-base-foreground-muted">
                  {t(`teams.settings.noTeam.benefits.${key}.body`)}
                </p>
              </ChangeListItem>
            ))}
          </ul>
          <MobileStickyAction>
            <Button asChild size="lg">
              <Link to="/team/new">{t('teams.settings.noTeam.cta')}</Link>
            </Button>
          </MobileStickyAction>
        </div>
        {!isMobile && <TeamDemoAnimation teamName={t('teams.settings.noTeam.teamName')} />}
      </div>
      <p className="mt-8 flex items-start gap-2 text-sm text-base-foreground-muted">
        <Icons.Info aria-hidden className="mt-0.5 size-4 shrink-0" />
        <span>
          <b className="font-semibold">{t('teams.settings.noTeam.joining.title')}</b>{' '}
          {t('teams.settings.noTeam.joining.description')}
        </span>
      </p>
    </div>
  )
}
