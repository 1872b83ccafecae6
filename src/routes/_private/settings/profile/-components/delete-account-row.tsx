import { Button } from '@/components/kit/actions/button'
import { Skeleton } from '@/components/kit/status/skeleton'
import { SettingsRow } from '@/components/settings/settings-row'
import { t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import {
  accountDeletionBlockOf,
  clinicToDeleteFirst,
  useInactiveTeams,
  useTeamMembers,
  type ClinicTeam,
} from '@/services/teams'
import { TEAM_ROLE, type CurrentUser } from '@/services/users'
import { DeleteAccountDialog } from './delete-account-dialog'

type DeleteAccountRowProps = { user: CurrentUser; team: ClinicTeam | null }

/** An account that a clinic still needs cannot go: the row says what comes first, once it is known. */
export function DeleteAccountRow({ user, team }: DeleteAccountRowProps) {
  const isOwner = team?.role === TEAM_ROLE.owner
  const members = useTeamMembers({ enabled: isOwner })
  const inactive = useInactiveTeams({ enabled: team === null })
  const needed = isOwner ? members : team === null ? inactive : null
  const title = t('settings.deleteAccount.label')

  if (needed?.isError) {
    return (
      <SettingsRow title={title} description={t('common.requestError')}>
        <Button variant="secondary" size="sm" onClick={() => void needed.refetch()}>
          {t('common.retry')}
        </Button>
      </SettingsRow>
    )
  }
  if (needed && !needed.data) {
    return <SettingsRow title={title} footerContent={<Skeleton className="h-5 max-w-md" />} />
  }

  const formerClinic = clinicToDeleteFirst(inactive.data ?? [])
  const block = accountDeletionBlockOf(team, members.data, formerClinic)
  if (!block) {
    return (
      <SettingsRow title={title} description={t('settings.deleteAccount.description')}>
        <DeleteAccountDialog user={user} />
      </SettingsRow>
    )
  }
  const name = team?.name ?? formerClinic?.name ?? t('teams.paymentFailed.fallbackTeam')
  const date = formerClinic?.deletesAt ? formatDate(formerClinic.deletesAt) : ''
  return (
    <SettingsRow
      title={title}
      description={t(`settings.deleteAccount.blocked.${block}`, { team: name, date })}
    />
  )
}
