import { Button } from '@/components/kit/actions/button'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t } from '@/i18n'
import { invitationHasChanges, type MyTeamInvitation } from '@/services/teams'
import { TeamInvitationChanges } from './team-invitation-changes'

type AnswerProps = { team: string; disabled: boolean; isLoading: boolean }

type DeclineInvitationButtonProps = AnswerProps & { onDecline: (close: () => void) => void }

export const DeclineInvitationButton = ({
  team,
  disabled,
  isLoading,
  onDecline,
}: DeclineInvitationButtonProps) => (
  <ConfirmDialog
    isDanger
    title={t('teams.invitation.banner.declineDialog.title', { team })}
    body={t('teams.invitation.banner.declineDialog.body', { team })}
    keepLabel={t('teams.invitation.banner.declineDialog.keep')}
    confirmLabel={t('teams.invitation.banner.declineDialog.confirm')}
    isPending={isLoading}
    onConfirm={onDecline}
    trigger={
      <Button variant="secondary" size="sm" disabled={disabled} isLoading={isLoading}>
        {t('teams.invitation.banner.decline')}
      </Button>
    }
  />
)

type JoinTeamButtonProps = AnswerProps & {
  invitation: MyTeamInvitation
  onJoin: (close?: () => void) => void
}

/** Asks first when patients of the user's own would have to wait. */
export function JoinTeamButton({ invitation, team, disabled, isLoading, onJoin }: JoinTeamButtonProps) {
  const join = t('teams.invitation.join', { team })
  const look = { size: 'sm', disabled, isLoading, className: 'max-w-72 min-w-0 shrink' } as const
  const label = <span className="truncate">{join}</span>
  if (!invitationHasChanges(invitation)) {
    return (
      <Button {...look} onClick={() => onJoin()}>
        {label}
      </Button>
    )
  }
  return (
    <ConfirmDialog
      title={t('teams.invitation.banner.joinDialog.title', { team })}
      body={t('teams.invitation.banner.joinDialog.body')}
      keepLabel={t('teams.invitation.banner.joinDialog.keep')}
      confirmLabel={join}
      isPending={isLoading}
      onConfirm={onJoin}
      trigger={<Button {...look}>{label}</Button>}
    >
      <TeamInvitationChanges invitation={invitation} teamName={team} />
    </ConfirmDialog>
  )
}
