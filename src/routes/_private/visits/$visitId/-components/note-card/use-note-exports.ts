import type { ClipboardEvent } from 'react'
import { renderMarkdownToHtml, renderSectionsToHtml } from '@/components/notes'
import { usePdfExport } from '@/components/pdf/use-pdf-export'
import { useCopyToClipboard, type CopyContent } from '@/hooks/use-copy-to-clipboard'
import { t } from '@/i18n'
import {
  NOTE_USAGE_ACTION,
  noteHtmlToPlainText,
  sanitizeNoteHtml,
  sanitizeNoteHtmlForCopy,
  sortSectionsByOrder,
  useTrackNoteUsage,
} from '@/services/notes'
import type { Note, VisitDetail } from '@/services/visits'
import { copyAsRead } from '@/utils/copy-as-read'

/** The ways of a note out of the page. Each tells the backend that the note was of use. */
export function useNoteExports(note: Note, visit: VisitDetail) {
  const { mutate: trackUsage } = useTrackNoteUsage()
  const { exportNote, isExporting } = usePdfExport()
  const { copied, copy } = useCopyToClipboard({
    successMessage: t('noteActionsBar.copySuccess'),
    errorMessage: t('noteActionsBar.copyError'),
  })
  const { id: noteId, body = null, sections, templateName = null } = note

  return {
    copied,
    isExporting,
    async copyFullNote() {
      const content = copyContentOf(note)
      if (content && (await copy(content))) trackUsage({ noteId, action: NOTE_USAGE_ACTION.CopyFull })
    },
    async exportPdf() {
      const isSaved = await exportNote({
        body,
        sections: body === null ? sections.map(toHtmlSection) : [],
        templateName,
        visit,
      })
      if (isSaved) trackUsage({ noteId, action: NOTE_USAGE_ACTION.Export })
    },
    sectionCopied: ({ name }: Pick<Note['sections'][number], 'name'>) =>
      trackUsage({ noteId, action: NOTE_USAGE_ACTION.CopySection, sectionName: name }),
    /** By hand. A short selection is no use of the note. */
    selectionCopied: (event: ClipboardEvent) => {
      if (copyAsRead(event) && String(getSelection()).length >= MANUAL_COPY_MIN_LENGTH) {
        trackUsage({ noteId, action: NOTE_USAGE_ACTION.CopyManual })
      }
    },
  }
}

const MANUAL_COPY_MIN_LENGTH = 100

/** A file shows its lists and tables as the page does. */
const toHtmlSection = (section: Note['sections'][number]) => ({
  ...section,
  content: renderMarkdownToHtml(section.content),
})

/** Undefined when there is nothing in the note. */
function copyContentOf({ body, sections }: Note): CopyContent | undefined {
  if (body != null) {
    const text = noteHtmlToPlainText(sanitizeNoteHtml(body))
    return text.trim() ? { html: sanitizeNoteHtmlForCopy(body), text } : undefined
  }
  if (sections.length === 0) return undefined
  const sorted = sortSectionsByOrder(sections)
  return {
    html: renderSectionsToHtml(sorted),
    text: sorted.map(({ name, content }) => `${name}:\n${content}`).join('\n\n'),
  }
}
