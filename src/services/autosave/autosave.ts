import { forThisUser } from '@/services/auth'
import { scattered } from '@/utils/waiting'
import { closeAutosave, openAutosaves } from './open-autosaves'
import type { SaveOutcome } from './save-outcome'

/**
 * When something is saved that changes while somebody types or speaks:
 * 1. once it rests, and after the longest wait when it does not;
 * 2. one save at a time, always with what is newest when it begins;
 * 3. again after some 10 seconds, or when the network returns, if nobody could take it;
 * 4. at once when its screen, the page or the session is left;
 * 5. and once more a while later, where another device may have taken its place.
 */

const SAVE_AFTER_REST_MS = 2_000
const SAVE_AFTER_MOST_MS = 10_000
const RETRY_AFTER_MS = 10_000

export interface AutosaveOptions {
  /** Sends what is newest at this moment. Never rejects. */
  save: () => Promise<SaveOutcome>
  /** For a page that closes: sends what is missing in a request that outlives it. */
  saveOnLeave?: () => void
  /** Another device may have written more: a page that closes now would write over it, and so saves nothing. */
  isUnread?: () => boolean
  /** When to look what became of the last save, or null. */
  looksAgainAfterMs?: () => number | null
  /** Takes over what is stored, and saves nothing: for somebody who is typing. */
  look?: () => unknown
  restMs?: number
  mostMs?: number
}

export type Autosave = ReturnType<typeof createAutosave>

export function createAutosave({
  save,
  saveOnLeave,
  isUnread = () => false,
  looksAgainAfterMs = () => null,
  look = () => {},
  restMs = SAVE_AFTER_REST_MS,
  mostMs = SAVE_AFTER_MOST_MS,
}: AutosaveOptions) {
  let rest: ReturnType<typeof setTimeout> | undefined
  let most: ReturnType<typeof setTimeout> | undefined
  let looking: ReturnType<typeof setTimeout> | undefined
  let running: Promise<void> | null = null
  let isDue = false
  /** What the next save is for. */
  let next: 'nothing' | 'look' | 'words' = 'nothing'
  let isStuck = false
  let isLeft = false
  let userIsSignedIn = forThisUser()

  function stopWaiting() {
    clearTimeout(rest)
    clearTimeout(most)
    clearTimeout(looking)
    most = undefined
  }

  function saveNow() {
    isDue = true
    running ??= saveWhileDue().finally(() => (running = null))
    return running
  }

  async function saveWhileDue() {
    while (isDue) {
      stopWaiting()
      isDue = false
      next = 'nothing'
      await userIsSignedIn()
      const outcome = await save()
      isStuck = outcome !== 'saved'
      if (!openAutosaves.has(autosave)) continue
      if (outcome === 'saved') lookLater()
      if (next !== 'nothing') continue
      if (outcome === 'unreachable') retryLater()
      else if (outcome === 'saved' || isLeft) closeAutosave(autosave)
    }
  }

  /** Also while somebody types on: what another device has taken the place of is soon too old to be put back. */
  function lookLater() {
    const waitMs = looksAgainAfterMs()
    if (waitMs === null) return
    looking = setTimeout(() => (next === 'words' ? look() : saveNow()), scattered(waitMs))
    if (next === 'nothing') next = 'look'
  }

  function retryLater() {
    next = 'words'
    rest = setTimeout(saveNow, scattered(RETRY_AFTER_MS))
  }

  /** There is something new to save. */
  function changed() {
    next = 'words'
    isLeft = false
    userIsSignedIn = forThisUser()
    openAutosaves.add(autosave)
    clearTimeout(rest)
    rest = setTimeout(saveNow, restMs)
    most ??= setTimeout(saveNow, mostMs)
  }

  /** Saves at once what waits. Done when everything so far was saved or could not be. */
  const flush = () => (next === 'nothing' ? (running ?? Promise.resolve()) : saveNow())

  /** The screen of the text is gone: what is missing is saved at once, and tried until somebody takes it. */
  function leave() {
    isLeft = true
    return flush()
  }

  /** Forgets what is missing. */
  function drop() {
    stopWaiting()
    next = 'nothing'
    isStuck = false
    isDue = false
    closeAutosave(autosave)
  }

  const hasUnsaved = () => next === 'words' || running !== null

  const autosave = {
    changed,
    flush,
    leave,
    drop,
    hasUnsaved,
    /** Something is to be saved, or looked at once more. */
    isOpen: () => openAutosaves.has(autosave),
    /** Nobody took the last save. */
    isStuck: () => isStuck,
    isUnread,
    saveOnLeave,
  }
  return autosave
}
