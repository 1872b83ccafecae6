import { Switch } from '@/components/kit/forms/switch'
import { Icons } from '@/components/kit/foundations/icons'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { SettingsRow } from '@/components/settings/settings-row'
import { SettingsSection } from '@/components/settings/settings-section'
import { t } from '@/i18n'
import {
  canManagePatientAccess,
  useClinicPatientAccess,
  useUpdateTeamPatientAccess,
  type ClinicTeam,
} from '@/services/teams'

/** Whether clinicians see the patients of their colleagues: the owners decide. */
export function PatientAccessSection({ team }: { team: ClinicTeam }) {
  const { data: access } = useClinicPatientAccess()
  const { mutate, isPending, variables } = useUpdateTeamPatientAccess({
    onSuccess: (_, { cliniciansSeeEveryPatient: isOn }) =>
      notifyToast('success', t(`teams.settings.patientAccess.${isOn ? 'turnedOn' : 'turnedOff'}`)),
    onError: () => notifyToast('error', t('teams.settings.patientAccess.error')),
  })
  if (!access || !canManagePatientAccess(team.role)) return null
  const title = t('teams.settings.patientAccess.title')
  return (
    <SettingsSection icon={Icons.Users} label={t('teams.settings.patientAccess.label')}>
      <SettingsRow
        title={title}
        description={t('teams.settings.patientAccess.description')}
        controlPlacement="inline"
      >
        <Switch
          aria-label={title}
          checked={(isPending ? variables : access).cliniciansSeeEveryPatient}
          disabled={isPending}
          onCheckedChange={(cliniciansSeeEveryPatient) => mutate({ cliniciansSeeEveryPatient })}
        />
      </SettingsRow>
    </SettingsSection>
  )
}
