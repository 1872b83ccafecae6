import type { ReactNode } from 'react'
import { RichTextEditor } from '@/components/kit/text/rich-text-editor'
import type { TextEdit } from '@/components/kit/text/rich-text-surface'
import { t } from '@/i18n'
import {
  isTailoredNote,
  mergeHtml,
  sanitizeNoteHtml,
  sortSectionsByOrder,
  type NoteContent,
  type NoteEditing,
} from '@/services/notes'
import type { Note, NoteSection } from '@/services/visits'
import { copyAsRead } from '@/utils/markup/copy-as-read'
import { NoteSectionCard } from './note-section-card'

interface DynamicNoteContentProps extends NoteContent, Pick<Note, 'noteTemplateId'> {
  isEditing: boolean
  isReadOnly?: boolean
  /** A note of one text is ready to be typed in at once. */
  autoFocus?: boolean
  /** What the editor holds while this note is edited. */
  editedBody?: string
  editedSections?: NoteEditing['editedSections']
  onBodyChange?: (edit: TextEdit) => void
  onSectionChange?: (sectionId: number, content: string) => void
  onSectionCopied: (section: NoteSection) => void
  /** Another device may have changed what is copied here. */
  readNewest?: () => Promise<Pick<NoteContent, 'sections'>>
  /** Below each section while it is edited. */
  renderAfterSection?: (sectionId: number) => ReactNode
}

const neverEdited = () => {}

/** A note, to be read or to be edited in its place. */
export const DynamicNoteContent = (props: DynamicNoteContentProps) => (
  <div data-slot="dynamic-note-content">
    <NoteText {...props} />
  </div>
)

function NoteText({
  body,
  noteTemplateId,
  sections,
  isEditing,
  isReadOnly,
  autoFocus,
  editedBody,
  editedSections = {},
  onBodyChange = neverEdited,
  onSectionChange = neverEdited,
  onSectionCopied,
  readNewest,
  renderAfterSection,
}: DynamicNoteContentProps) {
  if (isEditing && isTailoredNote({ body, noteTemplateId })) {
    return (
      <RichTextEditor
        autoFocus={autoFocus}
        aria-label={t('visitDetail.richTextEditor.placeholder.tailoredNote')}
        value={editedBody ?? body ?? ''}
        placeholder={t('visitDetail.richTextEditor.placeholder.tailoredNote')}
        onChange={onBodyChange}
        merge={mergeHtml}
      />
    )
  }
  if (body != null) return <NoteHtml html={body} />
  if (sections.length === 0) {
    return (
      <p className="py-8 text-center text-sm text-base-foreground-placeholder">
        {t('dynamicNoteContent.noSections')}
      </p>
    )
  }
  return (
    <div className="grid gap-6">
      {sortSectionsByOrder(sections).map((section) => (
        <NoteSectionCard
          key={section.id}
          section={section}
          canCopy={sections.length > 1}
          editedContent={isEditing ? editedSections[section.id] : undefined}
          isEditing={isEditing}
          isReadOnly={isReadOnly}
          onContentChange={onSectionChange}
          onCopied={onSectionCopied}
          readNewest={isEditing ? undefined : readNewest}
          after={isEditing && renderAfterSection?.(section.id)}
        />
      ))}
    </div>
  )
}

/** The HTML of a note, cleaned, in the look in which notes are read. */
export const NoteHtml = ({ html }: { html: string }) => (
  <div
    className="rich-text text-sm"
    dangerouslySetInnerHTML={{ __html: sanitizeNoteHtml(html) }}
    onCopy={copyAsRead}
  />
)
