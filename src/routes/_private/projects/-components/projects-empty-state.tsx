import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'

export type ProjectsEmptyReason = 'no-projects-yet' | 'no-matches' | 'page-out-of-range'

export function getProjectsEmptyReason(page: number, name: string): ProjectsEmptyReason {
  if (page > 1) return 'page-out-of-range'
  return name ? 'no-matches' : 'no-projects-yet'
}

type ProjectsEmptyStateProps = {
  reason: ProjectsEmptyReason
  onCreateProject: () => void
  onGoToFirstPage: () => void
}

export function ProjectsEmptyState({ reason, onCreateProject, onGoToFirstPage }: ProjectsEmptyStateProps) {
  if (reason === 'no-matches') {
    return <EmptyState fillOnMobile icon={Icons.Search} title={t('projects.empty.noMatches')} />
  }
  if (reason === 'page-out-of-range') {
    return (
      <EmptyState
        fillOnMobile
        icon={Icons.Folder}
        title={t('projects.empty.outOfRange.message')}
        action={
          <Button variant="secondary" onClick={onGoToFirstPage}>
            {t('projects.empty.outOfRange.action')}
          </Button>
        }
      />
    )
  }
  return (
    <EmptyState
      fillOnMobile
      icon={Icons.Folder}
      title={t('projects.empty.title')}
      description={t('projects.empty.description')}
      action={
        <Button variant="secondary" PrefixIcon={<Icons.Plus />} onClick={onCreateProject}>
          {t('projects.create.button')}
        </Button>
      }
    />
  )
}
