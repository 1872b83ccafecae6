import { NotesTextarea } from '@/components/visit-notes/notes-textarea'
import { NotesAutoSaved, NotesSaving } from '@/components/visit-notes/save-status'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t } from '@/i18n'
import { useAnalyticsSource } from '@/services/analytics'
import {
  AUTO_SAVE_STATUS,
  getLiveVisitState,
  useAutoSaveStatus,
  useLivePersonalNotes,
} from '@/services/live-session'

/** Written during the session; the widget of the desktop application shows the same text. */
export function SessionPersonalNotes() {
  const source = useAnalyticsSource()
  const personalNotes = useLivePersonalNotes()

  function change(text: string) {
    const { visitId, setPersonalNotes } = getLiveVisitState()
    setPersonalNotes(text, source)
    if (visitId !== null) desktopBridge()?.notifyNotesUpdated(visitId, text)
  }

  return (
    <NotesTextarea
      isFilling
      label={t('visits.notes.label')}
      placeholder={t('visits.notes.placeholder')}
      value={personalNotes}
      onChange={change}
      aside={<NotesSavingIndicator />}
    />
  )
}

function NotesSavingIndicator() {
  const status = useAutoSaveStatus()
  if (status === AUTO_SAVE_STATUS.IDLE) return null
  return status === AUTO_SAVE_STATUS.SAVING ? <NotesSaving /> : <NotesAutoSaved />
}
