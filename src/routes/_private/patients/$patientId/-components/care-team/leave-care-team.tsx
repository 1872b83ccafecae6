import { Button } from '@/components/kit/actions/button'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { useGoOnFromHere } from '@/hooks/use-go-on-from-here'
import { t } from '@/i18n'
import { formatPatientName, useRemoveCareTeamMember, type Patient } from '@/services/patients'

type LeaveCareTeamProps = { patient: Patient; userId: number; seesEveryPatient: boolean }

/** Who sees only their own patients leaves the page with the team. */
export function LeaveCareTeam({ patient, userId, seesEveryPatient }: LeaveCareTeamProps) {
  const fromHere = useGoOnFromHere()
  const name = formatPatientName(patient) ?? ''
  const losesAccess = !seesEveryPatient
  const { mutateAsync: leave, isPending } = useRemoveCareTeamMember({
    onSuccess: () => notifyToast('success', t('patients.careTeam.left', { name })),
    onError: () => notifyToast('error', t('patients.careTeam.leaveError')),
  })
  function confirm(close: () => void) {
    const goOn = fromHere()
    leave({ patientId: patient.id, userId, losesAccess }, { onSuccess: close }).then(
      () => (losesAccess ? goOn({ to: '/patients' }) : undefined),
      () => {},
    )
  }
  return (
    <ConfirmDialog
      isDanger
      isPending={isPending}
      title={t('patients.careTeam.leaveDialog.title')}
      body={t(
        seesEveryPatient
          ? 'patients.careTeam.leaveDialog.bodySeesEvery'
          : 'patients.careTeam.leaveDialog.body',
        {
          name,
        },
      )}
      keepLabel={t('patients.careTeam.leaveDialog.keep')}
      confirmLabel={t('patients.careTeam.leaveDialog.confirm')}
      onConfirm={confirm}
      trigger={
        <Button size="sm" variant="secondary">
          {t('patients.careTeam.leave')}
        </Button>
      }
    />
  )
}
