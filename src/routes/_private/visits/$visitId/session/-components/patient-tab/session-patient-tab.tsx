import type { ComponentProps } from 'react'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { VisitDetail } from '@/services/visits'
import { SessionLinkPatientPanel } from './session-link-patient-panel'
import { SessionPatientDetails } from './session-patient-details'

/** Who the patient is, or the way to say it. */
export function SessionPatientTab({ visit }: { visit: VisitDetail }) {
  const { id, patientId, patient } = visit
  if (patientId === null) return <SessionLinkPatientPanel visitId={id} />
  if (!patient) {
    return (
      <Unavailable
        tone="danger"
        icon={Icons.AlertCircle}
        title={t('visits.deletedPatient')}
        description={t('visits.deletedPatientDescription')}
      />
    )
  }
  if (patient.canOpen === false) {
    return (
      <Unavailable
        icon={Icons.Lock}
        title={t('visits.patientRecordRestricted')}
        description={t('visits.patientRecordRestrictedDescription')}
      />
    )
  }
  return <SessionPatientDetails visitId={id} patient={patient} />
}

const Unavailable = (state: ComponentProps<typeof EmptyState>) => (
  <EmptyState {...state} bordered={false} className="my-auto" />
)
