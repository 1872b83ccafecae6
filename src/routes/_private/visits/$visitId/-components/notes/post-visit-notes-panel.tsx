import { useState, type ReactNode } from 'react'
import { Icons } from '@/components/kit/icons'
import { ScrollFadeArea } from '@/components/kit/scroll-fade-area'
import { Tabs } from '@/components/kit/tabs'
import { t } from '@/i18n'
import { useNoteEditor, VISIT_NOTE_STATUS, type VisitAccess, type VisitNote } from '@/services/notes'
import { isAuthoredByViewer } from '@/services/teams'
import {
  isAddedRecordingVisit,
  isTranscriptionFailed,
  isTranscriptionProcessing,
  type Note,
  type VisitDetail,
} from '@/services/visits'
import { NoteCard } from '../note-card/note-card'
import { AddedRecordingBanner } from './added-recording-banner'
import { EmptyTranscriptCard } from './empty-transcript-card'
import { NoteFormatPicker } from './note-format-picker'
import { NoteStateCard } from './note-state-card'
import { NoteUnsavedChangesDialog } from './note-unsaved-changes-dialog'
import { isStuck, NOTES_PANEL_TAB, viewNotesPanel } from './notes-panel-tab'
import { PendingNote } from './pending-note'
import { PersonalNotesCard } from './personal-notes-card'
import { useNoteEditExitGuard } from './use-note-edit-exit-guard'

type PostVisitNotesPanelProps = { visit: VisitDetail; access: VisitAccess; visitNote: VisitNote }

export function PostVisitNotesPanel(props: PostVisitNotesPanelProps) {
  const { visit, access, visitNote } = props
  const hasOwnNotes = access.isRecorder && Boolean(visit.personalNotes?.trim())
  return visitNote.status === VISIT_NOTE_STATUS.EMPTY && !hasOwnNotes ? (
    <EmptyTranscriptCard visit={visit} isRecorder={access.isRecorder} />
  ) : (
    <NotesTabs {...props} />
  )
}

/** One tab for each note, one for the clinician's own, and one for the note that is on its way. */
function NotesTabs({ visit, access, visitNote }: PostVisitNotesPanelProps) {
  const { actor, isRecorder } = access
  const { status } = visitNote
  const editing = useNoteEditor({ visitId: visit.id })
  const [selectedTab, setSelectedTab] = useState<string | null>(null)
  const [toolbarSlot, setToolbarSlot] = useState<HTMLElement | null>(null)
  const { activeTab, hasPendingTab } = viewNotesPanel({
    visit,
    status,
    isRecorder,
    selectedTab,
    editingNoteId: editing.editingNoteId,
  })
  const editedNote = visit.notes.find(({ id }) => id === editing.editingNoteId)
  const guard = useNoteEditExitGuard({
    hasUnsavedChanges: editedNote !== undefined && editing.hasUnsavedChangesFor(editedNote),
    saveEdit: async () => editedNote === undefined || editing.confirmEdit(editedNote),
    discardEdit: editing.closeEdit,
  })
  const isOwn = (note: Note) => isAuthoredByViewer(actor, note)

  return (
    <div className="grid gap-4">
      {isAddedRecordingVisit(visit) && (visit.notes.length > 0 || isTranscriptionFailed(visit)) && (
        <AddedRecordingBanner visit={visit} canRecord={isRecorder} />
      )}
      <Tabs.Root
        className="gap-5"
        value={activeTab}
        onValueChange={(tab) => guard.requestExit(() => setSelectedTab(tab))}
      >
        <div className="sticky top-0 z-20 flex items-end justify-between gap-4 border-b border-base-border bg-base-background">
          <ScrollFadeArea orientation="horizontal">
            <Tabs.List aria-label={t('postVisitNotes.heading')} className="w-max border-none">
              {isRecorder && (
                <Tabs.Trigger value={NOTES_PANEL_TAB.YourNotes}>
                  {t('postVisitNotes.formatTabs.yourNotes')}
                </Tabs.Trigger>
              )}
              {visit.notes.map(({ id, templateName }) => (
                <Tabs.Trigger key={id} value={String(id)}>
                  {templateName ?? t('noteTemplates.enhanced')}
                </Tabs.Trigger>
              ))}
              {hasPendingTab && (
                <Tabs.Trigger value={NOTES_PANEL_TAB.Pending}>
                  {!isStuck(status) && <Icons.LoaderCircle className="size-3.5 animate-spin" />}
                  {visitNote.pendingNote.label}
                </Tabs.Trigger>
              )}
            </Tabs.List>
          </ScrollFadeArea>
          <div className="flex shrink-0 items-center gap-2 pb-2">
            <div ref={setToolbarSlot} className="empty:hidden" />
            {editing.editingNoteId === null && (
              <NoteFormatPicker
                addedTemplateIds={
                  new Set(visit.notes.filter(isOwn).map(({ noteTemplateId }) => noteTemplateId))
                }
                disabled={!canWriteAnotherNote(visit, visitNote)}
                onSelectTemplate={(templateId, name) =>
                  guard.requestExit(() => {
                    setSelectedTab(NOTES_PANEL_TAB.Pending)
                    visitNote.generate(templateId, name)
                  })
                }
              />
            )}
          </div>
        </div>
        {isRecorder && (
          <TabPanel value={NOTES_PANEL_TAB.YourNotes}>
            <PersonalNotesCard visit={visit} />
          </TabPanel>
        )}
        {visit.notes.map((note) => (
          <TabPanel key={note.id} value={String(note.id)}>
            <NoteCard
              note={note}
              visit={visit}
              authorName={isOwn(note) ? undefined : note.author?.name}
              editing={editing}
              toolbarSlot={toolbarSlot}
              onCancelEdit={() =>
                guard.requestCancel({
                  hasChangesSinceStart: editing.hasChangesSinceStartFor(note),
                  revert: editing.revertEdit,
                })
              }
              onDeleted={() => setSelectedTab(null)}
            />
          </TabPanel>
        ))}
        {hasPendingTab && (
          <TabPanel value={NOTES_PANEL_TAB.Pending}>
            <PendingNote visit={visit} visitNote={visitNote} />
          </TabPanel>
        )}
        <TabPanel value={NOTES_PANEL_TAB.NoNotes}>
          <NoteStateCard
            icon={Icons.FileText}
            title={t('visitNote.noNotes.title')}
            description={t('visitNote.noNotes.description')}
          />
        </TabPanel>
      </Tabs.Root>
      <NoteUnsavedChangesDialog
        guard={guard}
        isEditorBusy={editing.isConfirmingEdit || editing.isRevertingEdit}
      />
    </div>
  )
}

const TabPanel = (props: { value: string; children: ReactNode }) => <Tabs.Content {...props} />

const canWriteAnotherNote = (visit: VisitDetail, { status, isGenerating }: VisitNote) =>
  !isGenerating &&
  status !== VISIT_NOTE_STATUS.TRANSCRIBING &&
  status !== VISIT_NOTE_STATUS.EMPTY &&
  !isTranscriptionProcessing(visit) &&
  (status !== VISIT_NOTE_STATUS.TRANSCRIPTION_FAILED || isAddedRecordingVisit(visit))
