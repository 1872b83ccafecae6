import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { t } from '@/i18n'
import { useClinicTeam } from '@/services/teams'
import { PatientFilesList } from './patient-files-list'
import { PatientFilesUploads } from './patient-files-uploads'

type PatientFilesCardProps = {
  patient: { id: number }
  /** Files are only viewed and downloaded. Without it, a `PatientFileUploadsProvider` stands around the card. */
  readOnly?: boolean
}

/** All files of a patient: those that people added, and those that the assistant wrote. */
export function PatientFilesCard({ patient, readOnly = false }: PatientFilesCardProps) {
  const { data: team } = useClinicTeam()
  return (
    <Card data-slot="patient-files-card" className="ph-no-capture border border-base-border">
      <Card.Header>
        <Card.Title className="flex items-center gap-2">
          <Icons.Folder className="shrink-0" />
          {t('patientFiles.title')}
        </Card.Title>
        {team && (
          <Card.Description>
            {t('patientFiles.sharedWithTeam', {
              team: team.name ?? t('teams.paymentFailed.fallbackTeam'),
            })}
          </Card.Description>
        )}
        {readOnly && <Card.Description>{t('patientFiles.readOnlyHint')}</Card.Description>}
      </Card.Header>
      <Card.Content className="grid gap-4">
        {!readOnly && <PatientFilesUploads />}
        <PatientFilesList key={patient.id} patientId={patient.id} readOnly={readOnly} />
      </Card.Content>
    </Card>
  )
}
