export * from './records'
export {
  ANNOTATION_TARGET,
  notesApi,
  type AnnotationQuote,
  type AnnotationTargetKind,
  type NoteAddress,
  type SectionContent,
} from './api'
export { noteQueries, useNoteRevision, useNoteRevisions } from './queries'
export * from './change-note'
export { FULL_VISIT_ACCESS, useVisitAccess, type VisitAccess } from './visit-access'
export { getTemplateKind, TEMPLATE_KIND, type TemplateKind } from './template-kind'

export { escapeHtml } from './content/html'
export { sanitizeNoteHtml, sanitizeNoteHtmlForCopy } from './content/sanitize'
export {
  noteDisplayText,
  noteHtmlToPlainText,
  personalNotesToHtml,
  personalNotesToText,
} from './content/plain-text'
export { isHtmlNote, sortSectionsByOrder, type NoteContent } from './content/blocks'

export { VISIT_NOTE_STATUS, type VisitNoteStatus } from './generation/note-status'
export { useStreamingText, type StreamingText } from './generation/streaming-text'
export { useVisitNote, type VisitNote } from './generation/use-visit-note'

export { useNoteEditor, type NoteEditing } from './editing/use-note-editor'
export { NOTE_SAVE_STATUS, type NoteSaveStatus } from './editing/save-status'
export { setHasUnsavedNoteChanges, useHasUnsavedNoteChanges } from './editing/unsaved-changes'
