import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Tabs } from '@/components/kit/data/tabs'
import { t } from '@/i18n'
import { VISIT_NOTE_STATUS, type VisitAccess, type VisitNote } from '@/services/notes'
import { isAuthoredByViewer } from '@/services/teams'
import {
  isAddedRecordingVisit,
  isTranscriptionFailed,
  isTranscriptionProcessing,
  useHasNewerWords,
  type Note,
  type VisitDetail,
} from '@/services/visits'
import { NoteCard } from '../note-card/note-card'
import { useProgress } from '../progress/use-progress'
import { AddedRecordingBanner } from './added-recording-banner'
import { DeletedNoteCard } from './deleted-note-card'
import { NoteFormatPicker } from './note-format-picker'
import { NoteStateCard } from './note-state-card'
import { NoteUnsavedChangesDialog } from './note-unsaved-changes-dialog'
import { isStuck, NOTES_PANEL_TAB, viewNotesPanel } from './notes-panel-tab'
import { NotesTabBar } from './notes-tab-bar'
import { PendingNote } from './pending-note'
import { PersonalNotesCard } from './personal-notes-card'
import { useGuardedNoteEdit } from './use-guarded-note-edit'
import type { PersonalNotesEdit } from './use-personal-notes-edit'

type NotesTabsProps = {
  visit: VisitDetail
  access: VisitAccess
  visitNote: VisitNote
  ownNotes: PersonalNotesEdit
}

/** One tab for each note, one for the clinician's own, and one for the note that is on its way. */
export function NotesTabs({
  visit,
  access: { actor, isRecorder, canRecord },
  visitNote,
  ownNotes,
}: NotesTabsProps) {
  const { notes } = visit
  const { status } = visitNote
  const { editing, deletedNote, guard, cancelEdit } = useGuardedNoteEdit(visit, ownNotes)
  const { editingNoteId } = editing
  const [selectedTab, setSelectedTab] = useState<string | null>(null)
  const [toolbarSlot, setToolbarSlot] = useState<HTMLElement | null>(null)
  const { view: progress } = useProgress(visit)
  const hasNewerWords = useHasNewerWords(visit)
  const isPendingStuck =
    isStuck(status) || (status === VISIT_NOTE_STATUS.TRANSCRIBING && progress.stage === 'uploadStopped')
  const view = viewNotesPanel({ visit, status, isRecorder, selectedTab, editingNoteId })
  // A note that comes from another device meanwhile doesn't take the place of the one that is read, or about to be copied.
  const isNoteShown = notes.some(({ id }) => String(id) === view.activeTab)
  if (isNoteShown && selectedTab !== view.activeTab) setSelectedTab(view.activeTab)
  const isOwn = (note: Note) => isAuthoredByViewer(actor, note)

  const writeNote = (templateId: number | null, templateName: string | null) =>
    guard.requestExit(() => {
      setSelectedTab(NOTES_PANEL_TAB.Pending)
      visitNote.generate(templateId, templateName)
    })

  return (
    <div className="grid grid-cols-1 gap-4">
      {(hasNewerWords ||
        (isAddedRecordingVisit(visit) && (notes.length > 0 || isTranscriptionFailed(visit)))) && (
        <AddedRecordingBanner visit={visit} canRecord={canRecord} />
      )}
      {deletedNote && <DeletedNoteCard note={deletedNote} editing={editing} />}
      <Tabs.Root
        className="gap-5"
        value={view.activeTab}
        onValueChange={(tab) => guard.requestExit(() => setSelectedTab(tab))}
      >
        <NotesTabBar
          activeTab={view.activeTab}
          notes={notes}
          hasYourNotes={isRecorder}
          pendingNote={
            view.hasPendingTab ? { label: visitNote.pendingNote.label, isStuck: isPendingStuck } : undefined
          }
        >
          <div ref={setToolbarSlot} className="empty:hidden" />
          {editingNoteId === null && (
            <NoteFormatPicker
              addedTemplateIds={new Set(notes.filter(isOwn).map(({ noteTemplateId }) => noteTemplateId))}
              disabled={!canWriteAnotherNote(visit, visitNote)}
              onSelectTemplate={writeNote}
            />
          )}
        </NotesTabBar>
        {isRecorder && (
          <Tabs.Content value={NOTES_PANEL_TAB.YourNotes}>
            <PersonalNotesCard visit={visit} edit={ownNotes} />
          </Tabs.Content>
        )}
        {notes.map((note) => (
          <Tabs.Content key={note.id} value={String(note.id)}>
            <NoteCard
              note={note}
              visit={visit}
              authorName={isOwn(note) ? undefined : note.author?.name}
              editing={editing}
              toolbarSlot={toolbarSlot}
              onCancelEdit={() => cancelEdit(note)}
              onDeleted={() => setSelectedTab(null)}
            />
          </Tabs.Content>
        ))}
        {view.hasPendingTab && (
          <Tabs.Content value={NOTES_PANEL_TAB.Pending}>
            <PendingNote visit={visit} visitNote={visitNote} isRecorder={isRecorder} />
          </Tabs.Content>
        )}
        <Tabs.Content value={NOTES_PANEL_TAB.NoNotes}>
          <NoNotesCard />
        </Tabs.Content>
      </Tabs.Root>
      <NoteUnsavedChangesDialog
        guard={guard}
        isEditorBusy={editing.isConfirmingEdit || editing.isRevertingEdit}
        hasUnsavedOwnNotes={ownNotes.hasUnsavedChanges}
      />
    </div>
  )
}

const NoNotesCard = () => (
  <NoteStateCard
    icon={Icons.FileText}
    title={t('visitNote.noNotes.title')}
    description={t('visitNote.noNotes.description')}
  />
)

const canWriteAnotherNote = (visit: VisitDetail, { status, isGenerating }: VisitNote) =>
  !isGenerating &&
  status !== VISIT_NOTE_STATUS.TRANSCRIBING &&
  status !== VISIT_NOTE_STATUS.EMPTY &&
  !isTranscriptionProcessing(visit) &&
  (status !== VISIT_NOTE_STATUS.TRANSCRIPTION_FAILED || isAddedRecordingVisit(visit))
