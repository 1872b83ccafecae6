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

export { applyNoteEdits } from './content/apply-edits'
export {
  getNoteBlocks,
  htmlBlockId,
  sectionLineBlockId,
  topLevelBlocksOf,
  type NoteBlock,
} from './content/blocks'
export { buildReviewRows, type NoteReviewRow } from './content/review-rows'
export { highlightQuoteInHtml, TEXT_WAVE_CLASS, waveSegmentsOfQuotes } from './content/quotes'
export { editedContentOf, isSameContent } from './editing/edited-content'
export * from './annotations/annotation-target'
export * from './annotations/edit-review'
export * from './annotations/annotation-reports'

export { NOTE_USAGE_ACTION, useTrackNoteUsage } from './note-usage'
export { NOTE_RATING_REASONS } from './rating/rating-api'
export { RATING_COMMENT_MAX_LENGTH, useNoteRating, type NoteRatingState } from './rating/use-note-rating'
