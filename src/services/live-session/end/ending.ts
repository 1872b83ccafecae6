import { create } from 'zustand'
import { isAnyVisitCompletionPending, visitToComplete, whenVisitsAreCompleted } from '@/services/visits'
import { whenTrue } from '@/utils/when-true'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'

// Whether a session ends here: from its clinician's press until the backend has the end. Over a weak line that takes minutes,
// in which the page may be loaded anew, and the next patient comes.

/** The last words of most sessions come sooner. Then its clinician hears why it takes so long, and may go on meanwhile. */
const LAST_WORDS_TAKE_MS = 5_000

interface Ending {
  status: 'over' | 'running' | 'late'
  /** Of a session that the page before a reload has not ended yet, and this one has not opened. */
  leftVisitId: number | null
}

const useEnding = create<Ending>(() => ({ status: 'over', leftVisitId: null }))
const ending = useEnding.getState
let timer: ReturnType<typeof setTimeout>

function follow() {
  const isRunning = getLiveVisitState().completionInProgress || ending().leftVisitId !== null
  if (isRunning === (ending().status !== 'over')) return
  clearTimeout(timer)
  useEnding.setState({ status: isRunning ? 'running' : 'over' })
  if (isRunning) timer = setTimeout(() => useEnding.setState({ status: 'late' }), LAST_WORDS_TAKE_MS)
}
useLiveVisitStore.subscribe(follow)

export const isLeftToEnd = (visitId: number) => visitId === ending().leftVisitId

export function leaveToEnd(leftVisitId: number | null) {
  useEnding.setState({ leftVisitId })
  follow()
}

export const useIsEndLate = () => useEnding(({ status }) => status === 'late')

/** Known at most five seconds after the press. False when no session ends. */
export async function areLastWordsLate() {
  await whenTrue(() => ending().status !== 'running', useEnding.subscribe)
  return ending().status === 'late'
}

/** Done when the session has its last words, or is open again. */
export const whenLastWordsAreHere = () => whenTrue(() => ending().status === 'over', useEnding.subscribe)

/** The session that this page ends. */
export function visitEndingHere() {
  const { visitId, completionInProgress } = getLiveVisitState()
  return completionInProgress ? visitId : ending().leftVisitId
}

/** The session whose end the backend may not have yet. That of one whose audio it writes down is sent behind the screens. */
export const endingVisitId = () => visitEndingHere() ?? visitToComplete() ?? null

export const isAnySessionEnding = () => ending().status !== 'over' || isAnyVisitCompletionPending()
export const whenSessionsHaveEnded = () => whenLastWordsAreHere().then(whenVisitsAreCompleted)
