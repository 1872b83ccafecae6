import { SettingsRowsSkeleton } from '@/components/settings/settings-rows-skeleton'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'
import { teamRoleLabelKey, useClinicTeam, type ClinicTeam } from '@/services/teams'
import { useMe } from '@/services/users'
import { useSettingsPageHeader } from '../-components/settings-page-header'
import { InactiveClinicsSection } from './-components/inactive-clinics-section'
import { NoTeam } from './-components/no-team'
import { TeamSettingsMemberView } from './-components/team-settings-member-view'

export function TeamSettingsPage() {
  const { data: user } = useMe()
  const { data: team } = useClinicTeam()
  const isMobile = useIsMobile()
  useSettingsPageHeader({ ...headerOf(team ?? null, isMobile), hasBack: true })
  if (!user || team === undefined) return <SettingsRowsSkeleton rowCount={4} />
  if (team) return <TeamSettingsMemberView user={user} team={team} />
  return (
    <div className="grid grid-cols-1 gap-6">
      <InactiveClinicsSection />
      <NoTeam />
    </div>
  )
}

function headerOf(team: ClinicTeam | null, isMobile: boolean) {
  if (!team) {
    return {
      title: t(isMobile ? 'teams.settings.noTeam.cta' : 'teams.settings.noTeam.title'),
      description: t('teams.settings.noTeam.lead'),
    }
  }
  const role = t(teamRoleLabelKey(team.role))
  return {
    title: t('teams.settings.yourTeam'),
    description: t('teams.settings.youAre', {
      role,
      team: team.name ?? t('teams.paymentFailed.fallbackTeam'),
    }),
  }
}
