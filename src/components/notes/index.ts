/*
 * What the visit page builds a note from. Being written now, under these names and with these properties:
 *
 * From '@/services/notes'
 *   useVisitNote(visit): VisitNote        status (VISIT_NOTE_STATUS), isGenerating, generate(templateId, templateName),
 *                                         retry, canRetry, errorDescription, pendingNote {label, isTailored}, streamingText
 *   useStreamingText(visitNote.streamingText): string   call it where the text is drawn: only that part draws again
 *   useNoteEditor({ visitId }): NoteEditor              as specified; NOTE_SAVE_STATUS
 *   useHasUnsavedNoteChanges(), setHasUnsavedNoteChanges(value)
 *   useNoteAnnotations({ draft, note, onApply, visitId }): NoteAnnotations   isBusy, prompt, proposal, review
 *   noteDraftOf(note, editor): NoteDraft                the draft for useNoteAnnotations
 *   sanitizeNoteHtml, sanitizeNoteHtmlForCopy, noteHtmlToPlainText, noteDisplayText, escapeHtml, isHtmlNote,
 *   sortSectionsByOrder
 *   personalNotesToHtml(text), personalNotesToText(html)   for the borders between text area and rich text
 *   useTrackNoteUsage(), NOTE_USAGE_ACTION
 *
 * From '@/components/notes'
 *   <DynamicNoteContent body noteTemplateId sections isEditing isReadOnly editedBody editedSections onBodyChange
 *      onSectionChange onSectionCopied renderAfterSection />
 *   renderSectionsToHtml(sections)
 *   <InlineAnnotationLayer ai={annotations} isPromptFocused>note content</InlineAnnotationLayer>
 *   <AnnotationSlot sectionId />                        in renderAfterSection
 *   <WholeNoteAnnotationComposer autoFocus isBusy isDisabled isProposing onFocus onRetry onSend outcome />
 *   <EditReviewSummary review onDecideAll />
 *   <NoteHistoryDialog noteId visitId open onOpenChange />
 *   <NoteRatingBar noteId visitId />
 */
export {}
