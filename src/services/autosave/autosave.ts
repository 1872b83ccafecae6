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
  /** When to save once more although nothing has changed here, or null. */
  looksAgainAfterMs?: () => number | null
  restMs?: number
  mostMs?: number
}

export type Autosave = ReturnType<typeof createAutosave>

export function createAutosave({
  save,
  saveOnLeave,
  isUnread = () => false,
  looksAgainAfterMs = () => null,
  restMs = SAVE_AFTER_REST_MS,
  mostMs = SAVE_AFTER_MOST_MS,
}: AutosaveOptions) {
  let rest: ReturnType<typeof setTimeout> | undefined
  let most: ReturnType<typeof setTimeout> | undefined
  let running: Promise<void> | null = null
  let isDue = false
  let isUnsaved = false
  let isStuck = false
  let looksAgain = false
  let isLeft = false
  let userIsSignedIn = forThisUser()

  function stopWaiting() {
    clearTimeout(rest)
    clearTimeout(most)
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
      isUnsaved = false
      await userIsSignedIn()
      const outcome = await save()
      isStuck = outcome !== 'saved'
      if (!openAutosaves.has(autosave) || isUnsaved) continue
      const lookMs = outcome === 'saved' ? looksAgainAfterMs() : null
      looksAgain = lookMs !== null
      if (outcome === 'unreachable') retryLater()
      else if (lookMs !== null) rest = setTimeout(saveNow, scattered(lookMs))
      else if (outcome === 'saved' || isLeft) closeAutosave(autosave)
    }
  }

  function retryLater() {
    isUnsaved = true
    clearTimeout(rest)
    rest = setTimeout(saveNow, scattered(RETRY_AFTER_MS))
  }

  /** There is something new to save. */
  function changed() {
    isUnsaved = true
    isLeft = false
    userIsSignedIn = forThisUser()
    openAutosaves.add(autosave)
    clearTimeout(rest)
    rest = setTimeout(saveNow, restMs)
    most ??= setTimeout(saveNow, mostMs)
  }

  /** Saves at once what waits. Done when everything so far was saved or could not be. */
  const flush = () => (isUnsaved || looksAgain ? saveNow() : (running ?? Promise.resolve()))

  /** The screen of the text is gone: what is missing is saved at once, and tried until somebody takes it. */
  function leave() {
    isLeft = true
    return flush()
  }

  /** Forgets what is missing. */
  function drop() {
    stopWaiting()
    isUnsaved = false
    isStuck = false
    isDue = false
    looksAgain = false
    closeAutosave(autosave)
  }

  const hasUnsaved = () => isUnsaved || running !== null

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
