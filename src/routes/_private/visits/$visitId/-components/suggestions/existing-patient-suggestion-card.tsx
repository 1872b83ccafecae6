import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { formatBirthDate } from '@/components/patients/patient-age'
import { t } from '@/i18n'
import { formatPatientName } from '@/services/patients'
import { SuggestionCard } from './suggestion-card'
import { SuggestionEvidence } from './suggestion-evidence'
import type { PatientCandidate } from './use-patient-suggestion-answers'

type ExistingPatientSuggestionCardProps = {
  candidates: readonly PatientCandidate[]
  isBusy: boolean
  onLink: (candidate: PatientCandidate) => void
  onDismiss: () => void
}

export function ExistingPatientSuggestionCard({
  candidates,
  isBusy,
  onLink,
  onDismiss,
}: ExistingPatientSuggestionCardProps) {
  const isOnly = candidates.length === 1
  return (
    <SuggestionCard
      title={t(`visitDetail.patientSuggestion.${isOnly ? 'single' : 'multiple'}.title`)}
      actions={
        !isOnly && (
          <Button size="sm" variant="tertiary" disabled={isBusy} onClick={onDismiss}>
            {t('visitDetail.patientSuggestion.multiple.dismiss')}
          </Button>
        )
      }
    >
      <ul className="grid gap-2">
        {candidates.map((candidate) => (
          <li key={candidate.patientId} className="flex items-center gap-2">
            <CandidateText candidate={candidate} />
            <IconButton
              size="sm"
              variant="secondary"
              icon={<Icons.Check />}
              aria-label={t('visitDetail.patientSuggestion.linkTo', {
                name: formatPatientName(candidate) ?? '',
              })}
              disabled={isBusy}
              onClick={() => onLink(candidate)}
            />
            {isOnly && (
              <IconButton
                size="sm"
                icon={<Icons.X />}
                aria-label={t('visitDetail.patientSuggestion.single.reject')}
                disabled={isBusy}
                onClick={onDismiss}
              />
            )}
          </li>
        ))}
      </ul>
    </SuggestionCard>
  )
}

const CandidateText = ({ candidate }: { candidate: PatientCandidate }) => (
  <div className="grid min-w-0 flex-1 gap-0.5 text-sm">
    <span className="truncate">
      <span className="font-medium">{formatPatientName(candidate)}</span>
      {candidate.dateOfBirth && (
        <span className="text-base-foreground-placeholder"> · {formatBirthDate(candidate.dateOfBirth)}</span>
      )}
    </span>
    <SuggestionEvidence {...candidate} />
  </div>
)
