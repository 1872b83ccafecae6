import { transcriptionEngine, type TranscriptionEngine } from '@/services/transcription'
import { isOpenInLiveVisitStore, VISIT_STATUS } from '@/services/visits'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { AUTO_SAVE_STATUS, hasUnsavedTranscript, type LiveVisit } from '../live-visit/records'
import { createSaveFailureLock } from './save-failure-lock'
import { createSaver } from './save-newest'
import { saveTranscript } from './save-transcript'

/**
 * Saves the visit being recorded: every 10 seconds, at a pause, and when the network returns. A save that takes long
 * is let finish; the next one brings what is newest then.
 */

const TRANSCRIPT_AUTOSAVE_INTERVAL_MS = 10_000
/** Without new words only the duration grows. */
const TRANSCRIPT_RESAVE_AFTER_MS = 60_000
const SAVE_TIME_LIMIT_MS = 30_000

function isSaveDue(live: LiveVisit, msSinceLastSave: number) {
  if (live.saveFailureLocked) return true
  if (live.visitStatus === VISIT_STATUS.Paused)
    return hasUnsavedTranscript(live) || live.duration !== live.saved.duration
  if (live.visitStatus !== VISIT_STATUS.InProgress) return false
  return hasUnsavedTranscript(live) || msSinceLastSave >= TRANSCRIPT_RESAVE_AFTER_MS
}

interface Autosave {
  /** Closes a visit that was completed elsewhere. */
  closeVisit: (visitId: number) => void
  signal: AbortSignal
  engine?: Pick<TranscriptionEngine, 'stop'>
}

export function startTranscriptAutosave({ closeVisit, signal, engine = transcriptionEngine }: Autosave) {
  const save = createSaver(createAutosave({ closeVisit, signal, engine }))
  const timer = setInterval(save, TRANSCRIPT_AUTOSAVE_INTERVAL_MS)
  window.addEventListener('online', save, { signal })
  // The browser asks first, which gives a long transcript its time.
  window.addEventListener('beforeunload', save, { signal })
  const unsubscribe = useLiveVisitStore.subscribe((live, before) => {
    const isPause = before.visitStatus === VISIT_STATUS.InProgress && live.visitStatus === VISIT_STATUS.Paused
    if (isPause && navigator.onLine) void save()
  })
  signal.addEventListener('abort', () => {
    clearInterval(timer)
    unsubscribe()
  })
}

function createAutosave({ closeVisit, signal, engine }: Required<Autosave>) {
  const lock = createSaveFailureLock(engine)
  let last = { visitId: 0, at: 0 }

  return async () => {
    const live = getLiveVisitState()
    const { visitId } = live
    if (visitId === null || live.completionInProgress || signal.aborted) return
    if (!isSaveDue(live, last.visitId === visitId ? Date.now() - last.at : Infinity)) return
    live.setAutoSaveStatus(AUTO_SAVE_STATUS.SAVING)
    const result = await withinTimeLimit(signal, (limited) => saveTranscript(visitId, live, limited))
    if (signal.aborted) return
    if (result.status === 'saved') {
      last = { visitId, at: Date.now() }
      lock.saved()
      live.setAutoSaveStatus(AUTO_SAVE_STATUS.SAVED)
    }
    if (result.status === 'refused') lock.refused(result.error)
    const isOpen = isOpenInLiveVisitStore(visitId, getLiveVisitState())
    if (result.status === 'completedElsewhere' && isOpen) closeVisit(visitId)
  }
}

async function withinTimeLimit<Result>(signal: AbortSignal, save: (limited: AbortSignal) => Promise<Result>) {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), SAVE_TIME_LIMIT_MS)
  try {
    return await save(AbortSignal.any([signal, limit.signal]))
  } finally {
    clearTimeout(timer)
  }
}
