// Clinicians go from one call to the next, and often leave the last one's tab open. So whatever happens to a call, is
// heard in its tab or is looked at leads to one question: which call are they in now?
import type { ActiveCall } from '../../shared/messages'
import { isSessionLive, isSessionRecording, isStarting } from '../app/reported-sessions'
import { readActiveTabId, readTab } from '../tabs'
import { createTaskQueue } from '../task-queue'
import { autoOpenPopupForCall, isPopupMovingFocus } from '../toolbar/popup-launcher'
import { syncPresentation } from '../toolbar/presentation'
import { callStarted, callTabSeen, readCallSession } from './active-call'
import { areDifferentRooms, isSameRoom } from './call-room'
import * as signals from './call-signals'
import type { CallSignal } from './call-tracker'
import { currentCall } from './current-call'
import { SILENCE_ENDS_CALL_MS } from './left-room'
import { seenRooms } from './seen-rooms'
import { openPopupOverCall } from './show-call'
import { isTabHeard, silenceOf } from './tab-sound'

const inTurn = createTaskQueue()
let nextLook: ReturnType<typeof setTimeout> | undefined
/** Over which calls the popup has said that the session of the last one still records. */
const warnedTabs = new Set<number>()

/** Signals come one at a time, each after the one before it has been dealt with. */
export const handleCallSignal = (signal: CallSignal, tabId: number): Promise<void> =>
  inTurn(async () => {
    await noteFrontTab()
    if (signal.type === 'call-started') await signals.callBegan(signal.room, tabId)
    else await signals.callFinished(signal, tabId)
    await follow()
  })

/** The clinician looks at another tab, or one is heard or falls silent. */
export const followClinician = (): Promise<void> =>
  inTurn(async () => {
    await noteFrontTab()
    await follow()
  })

/** The next call may have begun before the session of the last one was over: now it can have its own. */
export const sessionIsOver = (): Promise<void> =>
  inTurn(async () => {
    clearTimeout(nextLook)
    warnedTabs.clear()
    const unoffered = signals.sessionForgotten()
    await follow()
    const { activeCall } = await readCallSession()
    if (activeCall && unoffered.has(activeCall.tabId)) await openPopupOverCall(activeCall.tabId)
  })

async function noteFrontTab(): Promise<void> {
  const tabId = await readActiveTabId()
  if (tabId !== null) await callTabSeen(tabId)
}

async function follow(): Promise<void> {
  if (isStarting()) return
  const session = await readCallSession()
  const { activeCall, seenCallTabId } = session
  const isRecordedAndHeard = isSessionLive() && activeCall !== null && (await isTabHeard(activeCall.tabId))
  const call = currentCall(session, isRecordedAndHeard)
  if (!call) return
  if (!isSessionLive()) {
    if (call.tabId !== activeCall?.tabId) await signals.turnToCall(call, activeCall)
  } else if (signals.stateOfRecordedCall() === 'lost') {
    if (call.tabId === seenCallTabId) await tellOfNextCall(call)
  } else if (signals.stateOfRecordedCall() === 'on' && activeCall && isSessionRecording()) {
    if (call.tabId !== activeCall.tabId) await leaveRecordedCall(activeCall, call)
  }
}

/** Not of one that has been left open since long before. */
async function tellOfNextCall({ tabId }: ActiveCall): Promise<void> {
  const room = seenRooms.get(tabId)
  if (room && (signals.isOtherCall(tabId) || (await isTabHeard(tabId)))) await signals.callIsOn(room, tabId)
}

/** The recorded call is silent, and the clinician has gone to another one. */
async function leaveRecordedCall(recorded: ActiveCall, next: ActiveCall): Promise<void> {
  const room = seenRooms.get(next.tabId)
  if (!room) return
  const recordedRoom = seenRooms.get(recorded.tabId) ?? { platform: recorded.platform, names: {} }
  const silenceMs = silenceOf(recorded.tabId)
  const isNextHeard = await isTabHeard(next.tabId)
  const isSameLink = isSameRoom(recordedRoom, room)
  const isSameCall =
    silenceMs < Infinity
      ? isSameLink && isNextHeard
      : isSameLink || (!areDifferentRooms(recordedRoom, room) && (await isOpenedFrom(recorded, next)))
  if (isSameCall) {
    await callStarted(next, { isRecorded: true })
    signals.callMovedTo(next.platform, next.tabId)
    await syncPresentation([recorded.tabId])
    return
  }
  await warnOver(next.tabId)
  if (!isNextHeard) return
  if (silenceMs < SILENCE_ENDS_CALL_MS) {
    clearTimeout(nextLook)
    nextLook = setTimeout(() => void followClinician(), SILENCE_ENDS_CALL_MS - silenceMs)
    return
  }
  signals.recordedCallIsOver(recordedRoom, recorded.tabId)
  await signals.callIsOn(room, next.tabId, true)
}

/** The page from which a call is joined may open it in a tab of its own: nobody is ever heard in the first. */
const isOpenedFrom = async (first: ActiveCall, { tabId }: ActiveCall) =>
  (await readTab(tabId))?.openerTabId === first.tabId

/** Says that the last session still records, and offers to end it. */
async function warnOver(tabId: number): Promise<void> {
  if (warnedTabs.has(tabId) || isPopupMovingFocus()) return
  if (await autoOpenPopupForCall(tabId)) warnedTabs.add(tabId)
}
