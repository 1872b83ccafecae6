import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { Skeleton } from '@/components/kit/status/skeleton'
import { SettingsRow } from '@/components/settings/settings-row'
import { ListError } from '@/components/lists/list-error'
import { SettingsSection } from '@/components/settings/settings-section'
import { t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import {
  useCancelTeamDeletion,
  useInactiveTeams,
  useScheduleTeamDeletion,
  type InactiveTeam,
} from '@/services/teams'

/** Clinics that the user owned and that have ended: their data waits for a decision. */
export function InactiveClinicsSection() {
  const { data: teams, isPending, isFetching, refetch } = useInactiveTeams()
  if (isPending) return <Skeleton className="h-32 w-full" />
  if (teams?.length === 0) return null
  return (
    <SettingsSection icon={Icons.Archive} label={t('teams.settings.inactive.label')}>
      {teams ? (
        <>
          <p className="pb-4 text-sm text-base-foreground-muted">{t('teams.settings.inactive.lead')}</p>
          {teams.map((team) => (
            <InactiveClinicRow key={team.id} team={team} />
          ))}
        </>
      ) : (
        <ListError
          text={t('teams.settings.inactive.error')}
          isRetrying={isFetching}
          onRetry={() => void refetch()}
        />
      )}
    </SettingsSection>
  )
}

const InactiveClinicRow = ({ team }: { team: InactiveTeam }) => {
  const name = team.name ?? t('teams.paymentFailed.fallbackTeam')
  if (team.deletesAt) {
    const date = formatDate(team.deletesAt)
    return (
      <SettingsRow
        title={name}
        description={t('teams.settings.inactive.deletionScheduled', { date, team: name })}
      >
        <CancelDeletionButton teamId={team.id} name={name} />
      </SettingsRow>
    )
  }
  return (
    <SettingsRow
      title={name}
      description={team.endedAt && t('teams.settings.inactive.endedOn', { date: formatDate(team.endedAt) })}
    >
      <DeleteClinicButton teamId={team.id} name={name} />
    </SettingsRow>
  )
}

type ClinicButtonProps = { teamId: number; name: string }

function CancelDeletionButton({ teamId, name: team }: ClinicButtonProps) {
  const { mutate: cancel, isPending } = useCancelTeamDeletion({
    onSuccess: () => notifyToast('success', t('teams.settings.inactive.undo.success', { team })),
    onError: () => notifyToast('error', t('teams.settings.inactive.undo.error')),
  })
  return (
    <Button
      variant="secondary"
      size="sm"
      PrefixIcon={<Icons.Undo2 />}
      isLoading={isPending}
      onClick={() => cancel(teamId)}
    >
      {t('teams.settings.inactive.undo.button')}
    </Button>
  )
}

function DeleteClinicButton({ teamId, name: team }: ClinicButtonProps) {
  const { mutate: schedule, isPending } = useScheduleTeamDeletion({
    onSuccess: ({ deletesAt }) =>
      notifyToast(
        'success',
        t('teams.settings.inactive.delete.success', { date: formatDate(deletesAt), team }),
      ),
    onError: () => notifyToast('error', t('teams.settings.inactive.delete.error')),
  })
  return (
    <ConfirmDialog
      isDanger
      title={t('teams.settings.inactive.delete.title', { team })}
      body={t('teams.settings.inactive.delete.body')}
      keepLabel={t('teams.settings.inactive.delete.keep')}
      confirmLabel={t('teams.settings.inactive.delete.confirm')}
      isPending={isPending}
      onConfirm={(close) => schedule(teamId, { onSuccess: close })}
      trigger={
        <Button variant="dangerTertiary" size="sm">
          {t('teams.settings.inactive.delete.button')}
        </Button>
      }
    />
  )
}
