import type { VisitDetail } from '@/services/visits'
import { formatDurationHms } from '@/utils/duration-text'
import { VisitPatient } from './visit-patient'

type VisitSessionHeaderProps = { visit: VisitDetail; canEditPatient: boolean }

/** For narrow windows, which have no room for the facts beside the tabs. */
export const VisitSessionHeader = ({ visit, canEditPatient }: VisitSessionHeaderProps) => (
  <div className="flex flex-wrap items-center gap-x-2 text-sm text-base-foreground-placeholder md:hidden">
    <VisitPatient visit={visit} canEditPatient={canEditPatient} />
    <span aria-hidden>·</span>
    <span className="tabular-nums">{formatDurationHms(visit.duration)}</span>
  </div>
)
