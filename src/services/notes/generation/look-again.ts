import type { StoreApi } from 'zustand/vanilla'
import type { NotePhase } from './note-status'
import { hasNewNotes, type NotePoll } from './poll-for-notes'
import { cachedVisit } from './reread-visit'

const POLL_ATTEMPTS = 5

interface Search {
  visitId: number
  store: Pick<StoreApi<{ phase: NotePhase }>, 'getState' | 'subscribe'>
  poll: NotePoll
  onFound: () => void
}

/**
 * A page that has given up looks for its first note again when somebody comes back to it: the note may have been stored
 * while nobody looked. Who comes back while it is still being written has the page look as soon as it gives up.
 */
export function lookAgainOnReturn({ visitId, store, poll, onFound }: Search, signal: AbortSignal) {
  let isWanted = false
  let isLooking = false
  const phaseName = () => store.getState().phase.name
  const hasGivenUp = () => phaseName() === 'failed' || phaseName() === 'stillGenerating'

  async function look() {
    isWanted = phaseName() === 'streaming' || phaseName() === 'waiting'
    const visit = cachedVisit(visitId)
    const isWorthIt = hasGivenUp() && visit?.notes.length === 0 && visit.transcription.length > 0
    if (document.hidden || !isWorthIt || isLooking) return
    isLooking = true
    const isFound = (await hasNewNotes(visitId)) || (await poll.start(POLL_ATTEMPTS)) === 'found'
    isLooking = false
    if (isFound && hasGivenUp()) onFound()
  }

  window.addEventListener('focus', () => void look(), { signal })
  document.addEventListener('visibilitychange', () => void look(), { signal })
  const unsubscribe = store.subscribe(() => void (isWanted && hasGivenUp() && look()))
  signal.addEventListener('abort', unsubscribe)
}
