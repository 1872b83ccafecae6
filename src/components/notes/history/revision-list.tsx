import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { uniqueItemsOfPages } from '@/config/backend/answers'
import { t } from '@/i18n'
import { formatDateTime } from '@/i18n/dates'
import { useNoteRevisions, type NoteRevision } from '@/services/notes'
import { HistoryError, HistoryLoading } from './history-states'

interface RevisionListProps {
  history: ReturnType<typeof useNoteRevisions>
  onView: (revision: NoteRevision) => void
  renderRestore: (revision: NoteRevision) => ReactNode
}

export function RevisionList({ history, onView, renderRestore }: RevisionListProps) {
  if (!history.data) {
    return history.isError ? (
      <HistoryError text="noteAnnotations.historyDialog.loadError" onRetry={() => void history.refetch()} />
    ) : (
      <HistoryLoading text="noteAnnotations.historyDialog.loading" />
    )
  }
  const revisions = uniqueItemsOfPages(history.data.pages)
  if (revisions.length === 0) return <HistoryLoading text="noteAnnotations.historyDialog.empty" />
  return (
    <>
      <ul className="-mx-2 max-h-96 divide-y divide-base-border overflow-y-auto px-2">
        {revisions.map((revision) => (
          <li key={revision.id} className="flex items-start gap-2 py-3 max-sm:flex-col">
            <RevisionFacts revision={revision} />
            <div className="flex shrink-0 gap-2">
              <Button variant="tertiary" size="sm" onClick={() => onView(revision)}>
                {t('noteAnnotations.historyDialog.view')}
              </Button>
              {renderRestore(revision)}
            </div>
          </li>
        ))}
      </ul>
      {history.isFetchNextPageError && <HistoryError text="noteAnnotations.historyDialog.loadError" />}
      {history.hasNextPage && (
        <Button
          variant="secondary"
          size="sm"
          className="justify-self-center"
          isLoading={history.isFetchingNextPage}
          onClick={() => void history.fetchNextPage()}
        >
          {t('noteAnnotations.historyDialog.loadMore')}
        </Button>
      )}
    </>
  )
}

const RevisionFacts = ({ revision }: { revision: NoteRevision }) => (
  <div className="min-w-0 flex-1 text-sm">
    <p className="font-semibold">
      {t('noteAnnotations.historyDialog.revision', { number: revision.number })}
      {' · '}
      {t(`noteAnnotations.historyDialog.source.${revision.source}`)}
    </p>
    <p className="text-base-foreground-placeholder">
      {formatDateTime(revision.createdAt)}
      {revision.authorName && ` · ${t('noteAnnotations.historyDialog.by', { name: revision.authorName })}`}
    </p>
    {revision.instructions?.map((instruction, index) => (
      <p key={index} className="text-base-foreground-muted italic">
        “{instruction}”
      </p>
    ))}
  </div>
)
