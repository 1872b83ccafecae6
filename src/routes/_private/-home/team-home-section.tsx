import { Link } from '@tanstack/react-router'
import { useId } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'
import { canManageMembers, useClinicTeam, useTeamInvitations, useTeamMembers } from '@/services/teams'
import { SectionDivider } from './section-divider'
import { StatCard } from './stat-card'

/** For those who manage the clinic's members. */
export function TeamHomeSection() {
  const { data: team } = useClinicTeam()
  return team && canManageMembers(team.role) ? <TeamNumbers /> : null
}

function TeamNumbers() {
  const titleId = useId()
  const members = useTeamMembers()
  const invitations = useTeamInvitations()
  const failed = [members, invitations].filter(({ isError }) => isError)
  return (
    <>
      <SectionDivider />
      <section aria-labelledby={titleId} className="grid gap-4">
        <h2 id={titleId} className="text-base font-semibold">
          {t('teams.home.title')}
        </h2>
        {failed.length > 0 && (
          <div role="alert" className="flex flex-wrap items-center gap-3 text-sm">
            {t('teams.home.error')}
            <Button
              variant="secondary"
              size="sm"
              isLoading={failed.some(({ isFetching }) => isFetching)}
              onClick={() => failed.forEach(({ refetch }) => void refetch())}
            >
              {t('teams.retry')}
            </Button>
          </div>
        )}
        {members.isLoading || invitations.isLoading ? (
          <Skeleton className="h-32 max-w-sm" />
        ) : (
          <div className="grid gap-4 sm:grid-cols-2 lg:grid-cols-3">
            {members.data && (
              <StatCard
                label={t('teams.home.members')}
                value={members.data.length}
                hint={invitations.data && hintOf(invitations.data.length)}
                action={
                  <Button variant="secondary" size="sm" asChild>
                    <Link to="/settings/teams">{t('teams.home.manage')}</Link>
                  </Button>
                }
              />
            )}
          </div>
        )}
      </section>
    </>
  )
}

const hintOf = (pendingCount: number) =>
  pendingCount > 0 ? t('teams.home.pending', { count: pendingCount }) : t('teams.home.noPending')
