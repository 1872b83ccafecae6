/*
 * Chooses what stands in the place of a files list from its load state: a skeleton, the files
 * themselves, an error with a retry button, or an empty message.
 */
import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { LIST_STATE, type ListState } from '@/components/lists/list-state'
import { t } from '@/i18n'

type PatientFilesContentProps = {
  listState: ListState
  /**
   * Changes only the wording of the empty state: no matches instead of no files.
   */
  isFiltered: boolean
  onRetry: () => void
  /** The files, if there are any. */
  children: ReactNode
}

export function PatientFilesContent({ listState, isFiltered, onRetry, children }: PatientFilesContentProps) {
  if (listState === LIST_STATE.Loading) return <ListSkeleton label={t('patientFiles.loading')} rowCount={2} />
  if (listState === LIST_STATE.Populated) return children
  // Every state that is not loading, populated or an error ends in the empty view, so a state
  // added to the list states would land there too.
  return listState === LIST_STATE.Error ? (
    <EmptyState
      tone="danger"
      role="alert"
      icon={Icons.AlertCircle}
      title={t('patientFiles.loadError')}
      action={
        <Button variant="secondary" size="sm" onClick={onRetry}>
          {t('chat.retry')}
        </Button>
      }
    />
  ) : (
    <EmptyState
      icon={Icons.FileText}
      title={isFiltered ? t('patientFiles.noMatches') : t('patientFiles.empty')}
    />
  )
}
