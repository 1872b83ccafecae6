import type { StartFailure, ToastPayload } from '../shared/bridge-records'
import { getStartableVisits } from './startable-visits'

/** A slow backend answers within that time, and the microphone is open. */
export const HEARD_WITHIN_MS = 10_000
/** By then the session that it is about is over. */
const SHOWN_FOR_MS = 3_600_000

const CARD_ID = 'start-failed-asked'

interface AskedStartOptions {
  pushToast: (card: ToastPayload) => void
  removeToast: (cardId: string) => void
  isMainWindowFocused: () => boolean
}

export type AskedStart = ReturnType<typeof createAskedStart>

/**
 * Whoever starts a session from a card or the widget looks at the patient or at the call, and believes that it is
 * recorded. So somebody is heard soon, or a card in front of all windows says that nobody is. A page that knows of the
 * failure says so at once. It may as well ask something behind the call, load, hang or be signed out: then time tells.
 */
export function createAskedStart({ pushToast, removeToast, isMainWindowFocused }: AskedStartOptions) {
  let asked: StartFailure | null = null
  let timer: NodeJS.Timeout | undefined

  /** Somebody is heard, or nobody is meant to be. */
  function settle() {
    clearTimeout(timer)
    if (asked) removeToast(CARD_ID)
    asked = null
  }

  function miss() {
    if (!asked) return
    pushToast({ id: CARD_ID, kind: 'start-failed', ...asked, sound: true })
    clearTimeout(timer)
    timer = setTimeout(settle, SHOWN_FOR_MS)
  }

  /** Whoever looks at the main window sees there what the start waits for. The meeting may still come in front of it. */
  function wait() {
    timer = setTimeout(() => (isMainWindowFocused() ? wait() : miss()), HEARD_WITHIN_MS)
  }

  function ask(start: StartFailure) {
    settle()
    asked = start
    wait()
  }

  return {
    ask,
    askForVisit: (id: number) =>
      ask({ visit: { id, name: getStartableVisits()?.find((visit) => visit.id === id)?.name ?? null } }),
    settle,
    /** Another start goes on with the visit that this one has made, if any. */
    miss(visit: StartFailure['visit'] | null) {
      if (asked && visit) asked = { visit }
      miss()
    },
    /** The sign-in may have expired with this very start: then its card must not tell the next person whose it was. */
    followSignIn(isSignedIn: boolean) {
      if (isSignedIn) settle()
      else asked &&= {}
    },
  }
}
