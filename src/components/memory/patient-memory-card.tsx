import { usePatientContext } from '@/components/patients/patient-context'
import { t } from '@/i18n'
import { refreshPatientDetail, useUpdatePatientMemory } from '@/services/patients'
import { canSeePatients, useUserRole } from '@/services/teams'
import { MemoryCard, type MemoryVariant } from './memory-card'

/** What the assistant carries into every chat about the current patient. */
export function PatientMemoryCard({ variant }: { variant?: MemoryVariant }) {
  const { id: patientId, memory } = usePatientContext()
  const { role } = useUserRole()
  const { mutateAsync: updateMemory, isPending } = useUpdatePatientMemory()
  return (
    <MemoryCard
      variant={variant}
      title={t('memory.patientTitle')}
      emptyDescription={t('memory.patientEmpty')}
      help={{
        label: t('memory.patientHelp.label'),
        paragraphs: [t('memory.patientHelp.howItFills'), t('memory.patientHelp.example')],
      }}
      memory={memory}
      isSaving={isPending}
      onStartEditing={() => void refreshPatientDetail(patientId)}
      onSave={
        canSeePatients(role)
          ? (edited, shown) => updateMemory({ place: patientId, edit: { shown, edited } })
          : undefined
      }
    />
  )
}
