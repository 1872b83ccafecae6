export { DynamicNoteContent, NoteHtml } from './content/dynamic-note-content'
export { renderSectionsToHtml } from './content/markdown-html'
export { useNoteAnnotations, type NoteAnnotations } from './annotations/use-note-annotations'

/*
 * Being written, under these names and with these properties:
 *
 *   <InlineAnnotationLayer ai={annotations} isPromptFocused>note content</InlineAnnotationLayer>
 *   <AnnotationSlot sectionId />                        in renderAfterSection
 *   <WholeNoteAnnotationComposer autoFocus isBusy isDisabled isProposing onFocus onRetry onSend outcome />
 *   <EditReviewSummary review onDecideAll />
 *   <NoteHistoryDialog noteId visitId open onOpenChange />
 *   <NoteRatingBar noteId visitId />
 *
 * useNoteAnnotations takes { note, editing, visitId }: it reads the draft from the editor and hands accepted
 * edits back to it.
 */
