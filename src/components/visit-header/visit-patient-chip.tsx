import { Badge } from '@/components/kit/status/badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { formatPatientName } from '@/services/patients'
import type { Visit } from '@/services/visits'
import { VisitPatientMenu } from './visit-patient-menu'

type VisitPatientChipProps = {
  visit: Pick<Visit, 'id' | 'patient'>
  /** Where analytics says that the patient was changed. */
  surface: string
  canEditPatient: boolean
}

/** Whose visit it is. A deleted patient leaves the visit without a name, and it may get its right one. */
export function VisitPatientChip({ visit, surface, canEditPatient }: VisitPatientChipProps) {
  const patientName = formatPatientName(visit.patient)
  return (
    <span className="inline-flex min-w-0 items-center gap-0.5">
      <Badge
        size="sm"
        fitIcon
        icon={<Icons.User />}
        className="h-auto min-h-6 shrink justify-start rounded-xl text-left wrap-anywhere whitespace-normal"
      >
        {patientName ?? <i>{t('visitDetail.sessionInfo.patientDeleted')}</i>}
      </Badge>
      <VisitPatientMenu
        visitId={visit.id}
        patientName={patientName}
        surface={surface}
        isHidden={!canEditPatient}
      />
    </span>
  )
}
