import { Card } from '@/components/kit/status/card'
import { t } from '@/i18n'
import type { Patient } from '@/services/patients'
import { HISTORY_KINDS, type HistoryEntry, type HistoryKind } from './history-entries'

/** What was known of the patient before the visit. */
export const MedicalHistorySection = ({ patient }: { patient: Patient }) => (
  <div className="grid gap-4 md:grid-cols-2">
    {HISTORY_KINDS.map((kind) => (
      <MedicalHistoryCard key={kind.title} kind={kind} entries={kind.entriesOf(patient)} />
    ))}
  </div>
)

function MedicalHistoryCard({ kind, entries }: { kind: HistoryKind; entries: HistoryEntry[] }) {
  const { title, emptyMessage, icon: KindIcon } = kind
  return (
    <Card className="border border-base-border p-4">
      <h3 className="flex items-center gap-2 pb-3 text-sm font-semibold">
        <KindIcon className="text-base-foreground-muted" />
        {t(title)}
      </h3>
      {entries.length === 0 ? (
        <p className="text-sm text-base-foreground-placeholder">{t(emptyMessage)}</p>
      ) : (
        <ul className="grid gap-3">
          {entries.map((entry) => (
            <MedicalHistoryItem key={entry.id} {...entry} />
          ))}
        </ul>
      )}
    </Card>
  )
}

const MedicalHistoryItem = ({ lines: [first, ...others], aside }: HistoryEntry) => (
  <li className="flex items-start justify-between gap-3 text-sm">
    <div className="min-w-0 wrap-break-word">
      <p className="font-semibold text-brand-foreground-subtle">{first}</p>
      {others.filter(Boolean).map((line) => (
        <p key={line} className="text-base-foreground-muted">
          {line}
        </p>
      ))}
    </div>
    {aside && <div className="shrink-0 text-base-foreground-muted">{aside}</div>}
  </li>
)
