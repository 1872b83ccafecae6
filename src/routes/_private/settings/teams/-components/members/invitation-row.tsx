import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import { canAssignTeamRole, useRevokeTeamInvitation, type TeamInvitation } from '@/services/teams'
import type { TeamRole } from '@/services/users'
import { TeamListRow, TeamRoleBadge } from './team-list'

type InvitationRowProps = { actorRole: TeamRole; invitation: TeamInvitation }

export const InvitationRow = ({ actorRole, invitation }: InvitationRowProps) => (
  <TeamListRow
    avatar={
      <span
        aria-hidden
        className="grid size-7 place-items-center rounded-full border border-dashed border-base-border text-base-foreground-muted"
      >
        <Icons.Mail className="size-3.5" />
      </span>
    }
    identity={
      <>
        <p className="truncate font-semibold" title={invitation.email}>
          {invitation.email}
        </p>
        <p className="flex flex-col text-base-foreground-muted @2xl/page:flex-row @2xl/page:flex-wrap @2xl/page:gap-x-1.5">
          {invitation.invitedByName && (
            <>
              <span>{t('teams.settings.invitations.invitedBy', { name: invitation.invitedByName })}</span>
              <span aria-hidden className="hidden @2xl/page:inline">
                ·
              </span>
            </>
          )}
          <span>{t('teams.settings.invitations.expires', { date: formatDate(invitation.expiresAt) })}</span>
        </p>
      </>
    }
    role={<TeamRoleBadge role={invitation.role} />}
    action={
      canAssignTeamRole(actorRole, invitation.role) && <RevokeInvitationButton invitation={invitation} />
    }
  />
)

function RevokeInvitationButton({ invitation: { id, email } }: { invitation: TeamInvitation }) {
  const { mutate: revoke, isPending } = useRevokeTeamInvitation({
    onSuccess: () => notifyToast('success', t('teams.settings.invitations.revoked', { email })),
    onError: () => notifyToast('error', t('teams.settings.invitations.revokeError')),
  })
  return (
    <ConfirmDialog
      isDanger
      title={t('teams.settings.invitations.revokeDialog.title', { email })}
      body={t('teams.settings.invitations.revokeDialog.body')}
      keepLabel={t('teams.settings.invitations.revokeDialog.keep')}
      confirmLabel={t('teams.settings.invitations.revokeDialog.confirm')}
      isPending={isPending}
      onConfirm={(close) => revoke(id, { onSuccess: close })}
      trigger={
        <IconButton
          size="sm"
          icon={<Icons.MailX />}
          aria-label={t('teams.settings.invitations.revoke', { email })}
          disabled={isPending}
        />
      }
    />
  )
}
