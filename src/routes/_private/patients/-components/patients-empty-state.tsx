import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t, type TextKey } from '@/i18n'
import type { PatientsEmptyReason } from './patients-empty-reason'

const TEXTS: Record<PatientsEmptyReason, { title: TextKey; description?: TextKey }> = {
  'no-patients-yet': { title: 'patients.empty', description: 'patients.emptyDescription' },
  'no-assigned-patients': {
    title: 'patients.emptyCaseload.title',
    description: 'patients.emptyCaseload.description',
  },
  'no-caseload': {
    title: 'patients.filters.scope.caseloadEmpty',
    description: 'patients.filters.scope.caseloadEmptyDescription',
  },
  'no-unassigned': {
    title: 'patients.filters.scope.unassignedEmpty',
    description: 'patients.filters.scope.unassignedEmptyDescription',
  },
  'no-search-matches': { title: 'patients.search.empty' },
  'no-filter-matches': { title: 'patients.filters.empty' },
}

type PatientsEmptyStateProps = {
  reason: PatientsEmptyReason
  onCreatePatient: () => void
  onShowAllPatients: () => void
}

export function PatientsEmptyState({ reason, onCreatePatient, onShowAllPatients }: PatientsEmptyStateProps) {
  const { title, description } = TEXTS[reason]
  return (
    <EmptyState
      fillOnMobile
      primaryActionOnMobile
      icon={Icons.Users}
      title={t(title)}
      description={description && t(description)}
      action={(variant) => {
        if (reason === 'no-patients-yet') {
          return (
            <Button size="sm" variant={variant} PrefixIcon={<Icons.Plus />} onClick={onCreatePatient}>
              {t('patients.create.button')}
            </Button>
          )
        }
        if (reason !== 'no-caseload' && reason !== 'no-unassigned') return null
        return (
          <Button size="sm" variant="secondary" onClick={onShowAllPatients}>
            {t('patients.filters.scope.showAll')}
          </Button>
        )
      }}
    />
  )
}
