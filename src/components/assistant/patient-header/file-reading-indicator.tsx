import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'
import { hasPageTotal } from '@/services/patient-files'
import { PileToggle } from '../attachments/pile-toggle'
import { getFileReadingSummary, type FileBeingRead } from './file-reading'

/** The files that the assistant still reads, with how far it is. */
export function FileReadingIndicator({ files }: { files: readonly FileBeingRead[] }) {
  const [isExpanded, setIsExpanded] = useState(false)
  const summary = getFileReadingSummary(files)
  const [first] = files
  const isSeveral = files.length > 1
  return (
    <div data-slot="file-reading-indicator" className="ph-no-capture text-sm text-base-foreground-muted">
      <p className="flex items-center gap-2">
        <Spinner size="xs" />
        <span className="truncate">
          {isSeveral || !first
            ? t('chat.attachments.readingFiles', { count: files.length })
            : t('chat.attachments.readingFile', { name: first.name })}
        </span>
        {summary && (
          <span className="shrink-0 tabular-nums">{t('chat.attachments.readingProgress', summary)}</span>
        )}
        {isSeveral && <PileToggle isExpanded={isExpanded} onToggle={() => setIsExpanded(!isExpanded)} />}
      </p>
      {isSeveral && isExpanded && (
        <ul className="mt-1 grid gap-1 pl-5">
          {files.map(({ name, status }) => (
            <li key={status.id} className="flex items-center gap-2">
              <Icons.FileText aria-hidden className="size-4 shrink-0" />
              <span className="truncate">{name}</span>
              {hasPageTotal(status) && (
                <span className="shrink-0 tabular-nums">
                  {t('chat.attachments.readingProgress', {
                    read: status.pagesRead ?? 0,
                    total: status.pagesTotal,
                  })}
                </span>
              )}
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
