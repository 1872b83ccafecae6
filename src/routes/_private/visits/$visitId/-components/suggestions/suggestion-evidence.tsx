import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { PatientCandidate } from './use-patient-suggestion-answers'

const SOURCE_ICON: Record<PatientCandidate['source'], Icon> = {
  guest: Icons.Users,
  title: Icons.Type,
  transcript: Icons.Mic,
  personal_notes: Icons.StickyNote,
}

/** Why this patient is suggested. */
export function SuggestionEvidence({ source, evidence }: Pick<PatientCandidate, 'source' | 'evidence'>) {
  const SourceIcon = SOURCE_ICON[source]
  return (
    <span className="flex items-start gap-1.5 text-xs text-base-foreground-placeholder">
      <SourceIcon className="mt-0.5 size-3 shrink-0" />
      {evidence
        ? t(`visitDetail.patientSuggestion.reasonShortWithEvidence.${source}`, { evidence })
        : t(`visitDetail.patientSuggestion.reasonShort.${source}`)}
    </span>
  )
}
