import { ChangeListItem } from '@/components/kit/status/change-list-item'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { canSeePatients, invitationHasChanges, type TeamInvitationPreview } from '@/services/teams'

type TeamInvitationChangesProps = {
  invitation: Pick<TeamInvitationPreview, 'role' | 'individualPatientsCount'>
  teamName: string
}

/** What joining means for somebody's own patients, and for what they will see. */
export function TeamInvitationChanges({ invitation, teamName }: TeamInvitationChangesProps) {
  const { role, individualPatientsCount } = invitation
  return (
    <section className="flex flex-col gap-3">
      <h2 className="font-semibold">{t('teams.invitation.changes.title')}</h2>
      <ul className="flex flex-col gap-3">
        {invitationHasChanges(invitation) && (
          <ChangeListItem icon={Icons.Archive}>
            {t('teams.invitation.changes.workspace', { count: individualPatientsCount })}
          </ChangeListItem>
        )}
        <ChangeListItem icon={Icons.Users}>
          {t(
            canSeePatients(role) ? 'teams.invitation.changes.patients' : 'teams.invitation.changes.itAdmin',
            {
              team: teamName,
            },
          )}
        </ChangeListItem>
      </ul>
    </section>
  )
}
