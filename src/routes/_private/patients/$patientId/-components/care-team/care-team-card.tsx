import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { t } from '@/i18n'
import type { Patient } from '@/services/patients'
import { canEditCareTeam, canRemoveCareTeamMembers, isOnCareTeam, useUserRole } from '@/services/teams'
import { AddCareTeamMember } from './add-care-team-member'
import { CareTeamMember } from './care-team-member'
import { LeaveCareTeam } from './leave-care-team'

type CareTeamCardProps = {
  patient: Patient
  careTeam: NonNullable<Patient['careTeam']>
  seesEveryPatient: boolean
}

/** Who may open the patient, and who can change that. */
export function CareTeamCard({ patient, careTeam, seesEveryPatient }: CareTeamCardProps) {
  const { userId, role } = useUserRole()
  const isMember = userId !== null && isOnCareTeam(userId, careTeam)
  return (
    <Card data-slot="care-team-card" className="ph-no-capture border border-base-border">
      <Card.Header>
        <Card.Title className="flex items-center gap-2">
          <Icons.Users aria-hidden className="text-base-foreground-muted" />
          {t('patients.careTeam.title')}
        </Card.Title>
        <Card.Description>{t('patients.careTeam.description')}</Card.Description>
        {isMember && (
          <Card.Action>
            <LeaveCareTeam patient={patient} userId={userId} seesEveryPatient={seesEveryPatient} />
          </Card.Action>
        )}
      </Card.Header>
      <Card.Content className="grid grid-cols-[minmax(0,1fr)] gap-4 text-sm">
        {careTeam.length === 0 ? (
          <div>
            <h3 className="font-semibold">{t('patients.careTeam.empty')}</h3>
            <p className="text-base-foreground-muted">{t('patients.careTeam.emptyDescription')}</p>
          </div>
        ) : (
          <ul aria-label={t('patients.careTeam.title')} className="grid grid-cols-[minmax(0,1fr)] gap-2">
            {careTeam.map((member) => (
              <CareTeamMember
                key={member.id}
                patientId={patient.id}
                member={member}
                isUser={member.id === userId}
                canRemove={member.id !== userId && canRemoveCareTeamMembers(role)}
              />
            ))}
          </ul>
        )}
        {canEditCareTeam(isMember, role) && <AddCareTeamMember patientId={patient.id} careTeam={careTeam} />}
      </Card.Content>
    </Card>
  )
}
