import { useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { GuestAvatar } from '@/components/kit/data/guest-avatar'
import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { Badge } from '@/components/kit/status/badge'
import { TeamRoleSelect } from '@/components/teams/team-role-select'
import { t } from '@/i18n'
import {
  assignableTeamRoles,
  canAssignTeamRole,
  useChangeTeamMemberRole,
  useRemoveTeamMember,
  type TeamMember,
} from '@/services/teams'
import type { TeamRole } from '@/services/users'
import { getInitials } from '@/utils/texts/initials'
import { RoleChangeDialog } from './role-change-dialog'
import { TeamListRow, TeamRoleBadge } from './team-list'

type MemberRowProps = { actorRole: TeamRole; isYou: boolean; member: TeamMember }

export function MemberRow({ actorRole, isYou, member }: MemberRowProps) {
  const name = member.name || member.email || ''
  const mayAct = !isYou && canAssignTeamRole(actorRole, member.role)
  return (
    <TeamListRow
      isHighlighted={isYou}
      avatar={<GuestAvatar aria-hidden initials={getInitials(name)} label={name} />}
      identity={
        <>
          <p className="flex min-w-0 items-center gap-2 font-semibold">
            <span title={name} className={member.name ? 'truncate' : 'wrap-anywhere'}>
              {name}
            </span>
            {isYou && <Badge size="xs">{t('teams.settings.members.you')}</Badge>}
          </p>
          {member.name && member.email && (
            <p className="truncate text-base-foreground-muted" title={member.email}>
              {member.email}
            </p>
          )}
        </>
      }
      role={
        mayAct ? (
          <MemberRole actorRole={actorRole} member={member} name={name} />
        ) : (
          <TeamRoleBadge role={member.role} />
        )
      }
      action={mayAct && <RemoveMemberButton membershipId={member.id} name={name} />}
    />
  )
}

type MemberRoleProps = { actorRole: TeamRole; member: TeamMember; name: string }

/** Shows the role that the member has until the backend has changed it. */
function MemberRole({ actorRole, member, name }: MemberRoleProps) {
  const [nextRole, setNextRole] = useState<TeamRole | null>(null)
  const { mutate: changeRole, isPending } = useChangeTeamMemberRole({
    onSuccess: () => notifyToast('success', t('teams.settings.members.roleUpdated')),
    onError: () => notifyToast('error', t('teams.settings.members.roleError')),
  })
  const close = () => setNextRole(null)
  return (
    <>
      <TeamRoleSelect
        roles={assignableTeamRoles(actorRole)}
        value={member.role}
        onChange={setNextRole}
        disabled={isPending}
        size="sm"
        className="w-full"
        aria-label={t('teams.settings.members.role', { name })}
      />
      {nextRole && (
        <RoleChangeDialog
          currentRole={member.role}
          nextRole={nextRole}
          name={name}
          isPending={isPending}
          onCancel={close}
          onConfirm={() => changeRole({ membershipId: member.id, role: nextRole }, { onSuccess: close })}
        />
      )}
    </>
  )
}

function RemoveMemberButton({ membershipId, name }: { membershipId: number; name: string }) {
  // Told from here, as the row disappears with the list that no longer holds it.
  const { mutate: remove, isPending } = useRemoveTeamMember({
    onSuccess: () => notifyToast('success', t('teams.settings.members.removed', { name })),
    onError: () => notifyToast('error', t('teams.settings.members.removeError', { name })),
  })
  return (
    <ConfirmDialog
      isDanger
      title={t('teams.settings.members.removeDialog.title', { name })}
      body={t('teams.settings.members.removeDialog.body', { name })}
      keepLabel={t('teams.settings.members.removeDialog.keep', { name })}
      confirmLabel={t('teams.settings.members.removeDialog.confirm', { name })}
      isPending={isPending}
      onConfirm={(close) => remove(membershipId, { onSuccess: close })}
      trigger={
        <IconButton
          size="sm"
          icon={<Icons.Trash2 />}
          aria-label={t('teams.settings.members.remove', { name })}
          disabled={isPending}
        />
      }
    />
  )
}
