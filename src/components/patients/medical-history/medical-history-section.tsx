import { HISTORY_KINDS } from './history-kinds'
import { MedicalHistoryCard } from './medical-history-card'

/** What was known of the current patient before the visit. */
export const MedicalHistorySection = ({ readOnly = false }: { readOnly?: boolean }) => (
  <div className="grid grid-cols-[minmax(0,1fr)] gap-4 @xl/page:grid-cols-2 print:block print:space-y-4">
    {HISTORY_KINDS.map((kind) => (
      <MedicalHistoryCard key={kind.list} kind={kind} readOnly={readOnly} />
    ))}
  </div>
)
