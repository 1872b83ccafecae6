import { isApiClientError } from '@/config/backend/api'
import { forThisUser } from '@/services/auth'
import { VISIT_STATUS } from '@/services/visits/records'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { hasUnsavedNotes, type LiveVisit } from '../live-visit/records'
import { createNotesReport } from './notes-report'
import { createSaver } from './save-newest'

/**
 * Saves the notes that are typed during a visit: 2 seconds after the last key, and at once when another visit takes
 * the place. What could not be saved is tried again 10 seconds later and when the network returns. Once the visit
 * ends, its end carries the notes.
 */

const PERSONAL_NOTES_AUTOSAVE_DEBOUNCE_MS = 2_000
const RETRY_AFTER_MS = 10_000

type SaveNotes = (visitId: number, text: string) => Promise<unknown>

interface Autosave {
  saveNotes: SaveNotes
  /** Another window may type notes for a visit that this page has not opened. */
  activeVisitId: () => number | null
  signal: AbortSignal
}

export function startNotesAutosave({ saveNotes, activeVisitId, signal }: Autosave) {
  const { unsaved, save } = createUnsavedNotes(saveNotes)
  let typing: ReturnType<typeof setTimeout>

  const unsubscribe = useLiveVisitStore.subscribe((live, before) => {
    const isSameVisit = live.visitId === before.visitId
    if (!isSameVisit) void save()
    const visitId = live.visitId ?? activeVisitId()
    if (visitId === null) return
    if (isWaiting(live) && (live.personalNotes !== before.personalNotes || !isWaiting(before))) {
      unsaved.set(visitId, live)
      clearTimeout(typing)
      typing = setTimeout(save, PERSONAL_NOTES_AUTOSAVE_DEBOUNCE_MS)
    }
    if (!isWaiting(live) && isWaiting(before) && isSameVisit) unsaved.delete(visitId)
  })

  window.addEventListener('online', save, { signal })
  signal.addEventListener('abort', () => {
    unsubscribe()
    clearTimeout(typing)
    void save()
  })
}

const isWaiting = (live: LiveVisit) => hasUnsavedNotes(live) && live.visitStatus !== VISIT_STATUS.Completed

/** By visit, because the last words of one may still be on their way when the next one is opened. */
function createUnsavedNotes(saveNotes: SaveNotes) {
  const unsaved = new Map<number, LiveVisit>()
  const reportNotesAdded = createNotesReport()
  const userIsSignedIn = forThisUser()
  let retry: ReturnType<typeof setTimeout>

  async function saveOne(visitId: number, notes: LiveVisit) {
    await saveNotes(visitId, notes.personalNotes)
    if (unsaved.get(visitId) === notes) unsaved.delete(visitId)
    reportNotesAdded(visitId, notes)
    const live = getLiveVisitState()
    if ((live.visitId ?? visitId) === visitId) live.markPersonalNotesSaved(notes.personalNotes)
  }

  const save = createSaver(async () => {
    clearTimeout(retry)
    if (unsaved.size === 0) return
    await userIsSignedIn()
    for (const [visitId, notes] of new Map(unsaved)) {
      await saveOne(visitId, notes).catch((error: unknown) => {
        if (isGone(error)) unsaved.delete(visitId)
        else retry = setTimeout(save, RETRY_AFTER_MS)
      })
    }
  })
  return { unsaved, save }
}

/** A deleted visit takes no notes. */
const isGone = (error: unknown) => isApiClientError(error) && error.response?.status === 404
