import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import {
  useNoteRevision,
  type NoteAddress,
  type NoteRevision,
  type NoteRevisionDetail,
} from '@/services/notes'
import { NoteHtml } from '../content/dynamic-note-content'
import { HistoryError, HistoryLoading } from './history-states'

interface RevisionDetailProps extends NoteAddress {
  revision: NoteRevision
  onBack: () => void
  restoreButton: ReactNode
}

export function RevisionDetail({ noteId, visitId, revision, onBack, restoreButton }: RevisionDetailProps) {
  const { data, isError, refetch } = useNoteRevision({ visitId, noteId, revisionId: revision.id })
  return (
    <>
      <div className="flex flex-wrap items-center gap-2">
        <h3 className="mr-auto text-sm font-semibold">
          {t('noteAnnotations.historyDialog.viewing', { number: revision.number })}
        </h3>
        <Button variant="tertiary" size="sm" onClick={onBack}>
          {t('noteAnnotations.historyDialog.back')}
        </Button>
        {restoreButton}
      </div>
      <div className="max-h-96 overflow-y-auto rounded-md border border-base-border p-4">
        {data ? (
          <RevisionContent revision={data} />
        ) : isError ? (
          <HistoryError
            text="noteAnnotations.historyDialog.revisionLoadError"
            onRetry={() => void refetch()}
          />
        ) : (
          <HistoryLoading text="noteAnnotations.historyDialog.loadingRevision" />
        )}
      </div>
    </>
  )
}

function RevisionContent({ revision: { body, sections } }: { revision: NoteRevisionDetail }) {
  if (body != null) return <NoteHtml html={body} />
  if (!sections?.length) {
    return (
      <p className="text-sm text-base-foreground-placeholder">
        {t('noteAnnotations.historyDialog.noContent')}
      </p>
    )
  }
  return (
    <div className="grid gap-4">
      {sections.map(({ id, name, content }) => (
        <section key={id} className="grid gap-1">
          <h4 className="text-xs font-semibold tracking-wider uppercase">{name}</h4>
          <p className="text-sm wrap-anywhere whitespace-pre-wrap">{content}</p>
        </section>
      ))}
    </div>
  )
}
