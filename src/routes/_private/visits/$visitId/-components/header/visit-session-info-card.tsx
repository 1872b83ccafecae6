import { Icons } from '@/components/kit/foundations/icons'
import { ParticipantModeBadge } from '@/components/visit-header/participant-mode-badge'
import { t } from '@/i18n'
import type { VisitDetail } from '@/services/visits'
import { VISIT_TYPE_LOOK } from '@/components/visit/visit-type-look'
import { formatDurationHms } from '@/utils/times/duration-text'
import { VisitPatient } from './visit-patient'

type VisitSessionInfoCardProps = { visit: VisitDetail; canEditPatient: boolean }

export function VisitSessionInfoCard({ visit, canEditPatient }: VisitSessionInfoCardProps) {
  const type = visit.visitType && VISIT_TYPE_LOOK[visit.visitType]
  return (
    <div className="flex min-w-0 flex-wrap items-center gap-x-3 gap-y-1 text-sm text-base-foreground-muted max-md:hidden [&_svg]:size-4">
      {type && (
        <span className="flex shrink-0 items-center gap-1.5">
          <type.icon className="text-base-foreground-placeholder" />
          {t(type.label)}
        </span>
      )}
      <ParticipantModeBadge visit={visit} />
      <span className="flex items-center gap-1.5 tabular-nums">
        <Icons.Clock className="text-base-foreground-placeholder" />
        {formatDurationHms(visit.duration)}
      </span>
      <span aria-hidden className="h-5 border-l border-base-border" />
      <VisitPatient visit={visit} canEditPatient={canEditPatient} />
    </div>
  )
}
