import type { VisitDetail } from '@/services/visits'
import { formatDurationHms } from '@/utils/times/duration-text'
import { VisitPatient } from './visit-patient'

type VisitSessionHeaderProps = { visit: VisitDetail; canEditPatient: boolean }

/** For narrow windows, which have no room for the facts beside the tabs. */
export const VisitSessionHeader = ({ visit, canEditPatient }: VisitSessionHeaderProps) => (
  <div className="dotted-row text-sm text-base-foreground-placeholder md:hidden">
    <div className="flex">
      <VisitPatient visit={visit} canEditPatient={canEditPatient} />
    </div>
    <span className="tabular-nums">{formatDurationHms(visit.duration)}</span>
  </div>
)
