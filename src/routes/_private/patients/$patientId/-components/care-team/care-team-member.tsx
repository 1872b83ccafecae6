import { IconButton } from '@/components/kit/actions/icon-button'
import { GuestAvatar } from '@/components/kit/data/guest-avatar'
import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { Badge } from '@/components/kit/status/badge'
import { t } from '@/i18n'
import { useRemoveCareTeamMember } from '@/services/patients'
import { getInitials } from '@/utils/texts/initials'

type CareTeamMemberProps = {
  patientId: number
  member: { id: number; name: string }
  isUser: boolean
  canRemove: boolean
}

export const CareTeamMember = ({ patientId, member, isUser, canRemove }: CareTeamMemberProps) => (
  <li className="flex min-h-8 items-center gap-3">
    <GuestAvatar aria-hidden initials={getInitials(member.name)} label={member.name} />
    <span className="truncate font-semibold">{member.name}</span>
    {isUser && (
      <Badge size="sm" color="default">
        {t('patients.careTeam.you')}
      </Badge>
    )}
    {canRemove && <RemoveMember patientId={patientId} member={member} />}
  </li>
)

function RemoveMember({ patientId, member }: Pick<CareTeamMemberProps, 'patientId' | 'member'>) {
  const { name } = member
  const { mutate: removeMember, isPending } = useRemoveCareTeamMember({
    onSuccess: () => notifyToast('success', t('patients.careTeam.removed', { name })),
    onError: () => notifyToast('error', t('patients.careTeam.removeError', { name })),
  })
  return (
    <ConfirmDialog
      isDanger
      isPending={isPending}
      title={t('patients.careTeam.removeDialog.title', { name })}
      body={t('patients.careTeam.removeDialog.body', { name })}
      keepLabel={t('patients.careTeam.removeDialog.keep', { name })}
      confirmLabel={t('patients.careTeam.removeDialog.confirm', { name })}
      onConfirm={(close) => removeMember({ patientId, userId: member.id }, { onSuccess: close })}
      trigger={
        <IconButton
          size="sm"
          icon={<Icons.Trash2 />}
          className="ml-auto"
          aria-label={t('patients.careTeam.remove', { name })}
        />
      }
    />
  )
}
