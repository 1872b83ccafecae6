import { Badge } from '@/components/kit/badge'
import { Icons } from '@/components/kit/icons'
import { t } from '@/i18n'
import { formatPatientName } from '@/services/patients'
import type { Visit } from '@/services/visits'

type VisitPatientChipProps = {
  visit: Pick<Visit, 'id' | 'patient'>
  /** Where analytics says that the patient was changed. */
  surface: string
  canEditPatient: boolean
}

export function VisitPatientChip({ visit }: VisitPatientChipProps) {
  return (
    <Badge appearance="soft" size="sm" fitIcon icon={<Icons.User />}>
      {formatPatientName(visit.patient) ?? <i>{t('visitDetail.sessionInfo.patientDeleted')}</i>}
    </Badge>
  )
}
