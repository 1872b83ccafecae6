import { useEffect, useEffectEvent } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import type { CallPlatform, ExtensionPush } from '@/services/browser-extension'
import {
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  extensionCallNotificationKey,
  pushInAppNotification,
} from '@/services/notifications'
import { hasCallTabCapture, releasePatientCapture } from '@/services/patient-audio'
import { transcriptionEngine, type TranscriptionEngine } from '@/services/transcription'
import { LIVE_TRANSCRIPTION_STATUS } from '@/services/transcription/records'
import { isCallVisit, VISIT_STOP_REASON } from '@/services/visits/records'
import type { EndedCall } from '@desktop/bridge-records'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { hasLiveVisit, whenCompletionIsOver } from '../live-visit/recording-guards'
import type { LiveVisit } from '../live-visit/records'
import { afterSilence } from './after-silence'
import { useEndSessionIfClosed } from './end-closed-session'
import { canEndLiveVisit } from './end-live-visit'
import { showEndFailed } from './queued-completion'
import { useCompleteVisit } from './use-complete-visit'

/**
 * Who ends a session after its call. Only a telehealth session has one.
 * 1. The clinician may still speak, so the session ends once nobody was heard for half a minute.
 * 2. The browser extension notices a call in a tab. Who lost the connection may join it again, so a card asks. That same
 *    call calls the end off, or "Keep recording"; whoever only clears the card away decides nothing. Where silence alone
 *    tells that the call is over, the patient may be muted: while the clinician speaks, not even the card comes. Where
 *    nobody has come yet and the tab may still show the call, the card asks, and the session goes on.
 * 3. Another call is never heard in the session of the one before, and ends it at once. After "Keep recording", which
 *    was said of the last call, it asks again.
 *    The desktop shell notices calls in other programs by who holds the microphone. It can't tell the next patient from
 *    a call that is joined again, or in which the clinician was muted: the session goes on, and a card of the shell asks.
 * 4. A session in trouble is for the clinician to end: what it still holds could get lost.
 */

const EXTENSION_CALL_AUTO_END_MS = 30_000
/** A tab that is as silent as the clinician is in no call any more. */
const SILENT_CALL_ENDS_MS = 30_000

const ENDED_CARD = extensionCallNotificationKey(EXTENSION_CALL_PHASE.ENDED)

const isOfCall = ({ visitConfig }: LiveVisit) => isCallVisit(visitConfig)

const canAutoEndLiveVisit = (live: LiveVisit) =>
  canEndLiveVisit() &&
  isOfCall(live) &&
  !live.sessionInterrupted &&
  live.transcriptionStatus !== LIVE_TRANSCRIPTION_STATUS.RECONNECTING

/** Ends the visit because its call has ended. True when it did. */
function useAutoEndLiveVisit() {
  const endVisit = useCompleteVisit()
  return async (endedCall?: EndedCall): Promise<boolean> => {
    const live = getLiveVisitState()
    const { visitId } = live
    if (visitId === null || !canAutoEndLiveVisit(live)) return false
    try {
      await endVisit({ visitId, endedCall, stopReason: VISIT_STOP_REASON.AutoEndCallFinished })
      return true
    } catch {
      showEndFailed()
      return false
    }
  }
}

/** For the calls that the desktop shell reports. Its pages draw no cards: only the next call has one, of the shell. */
export function useDesktopCalls() {
  const autoEndLiveVisit = useAutoEndLiveVisit()
  const onCallEnded = useEffectEvent((endedCall: EndedCall) =>
    askAfterCall(null, async () => {
      if (await autoEndLiveVisit(endedCall)) desktopBridge()?.focusMainWindow()
    }),
  )
  useEffect(() => {
    const bridge = desktopBridge()
    const subscriptions = [
      bridge?.onCallEnded((endedCall) => onCallEnded(endedCall)),
      bridge?.onCallStarted(() => void askForNextCall()),
    ]
    return () => subscriptions.forEach((end) => end?.())
  }, [])
}

/** Also while the last words are waited for: as long as a session is open, the shell offers none by itself. */
async function askForNextCall() {
  if (!question && !getLiveVisitState().completionInProgress) return
  await whenCompletionIsOver()
  keepRecordingAfterCall()
  desktopBridge()?.offerSessionForCall()
}

type CallEndDoubts = Pick<Extract<ExtensionPush, { type: 'call-ended' }>, 'isOnlySilent' | 'isInDoubt'>

/** Whether the session goes on although its call is over. */
let question: { endSession: () => void; settle: () => void } | null = null

/** The clinician's choice, or that of the call that is joined again. */
export const keepRecordingAfterCall = () => question?.settle()

/** `endVisit` is null for a session that does not record the call's tab: its call may be another one. */
export function askAfterCall(
  platform: CallPlatform | null,
  endVisit: (() => Promise<unknown>) | null,
  { isOnlySilent = false, isInDoubt = false }: CallEndDoubts = {},
  engine: Pick<TranscriptionEngine, 'on'> = transcriptionEngine,
) {
  const live = getLiveVisitState()
  const { visitId } = live
  if (visitId === null || !canEndLiveVisit() || !isOfCall(live)) return
  question?.settle()
  const endSession = () => void endVisit?.()
  let callOff = () => {}
  const unsubscribe = useLiveVisitStore.subscribe(() => {
    if (!hasLiveVisit(visitId)) settle()
  })
  function settle() {
    question = null
    callOff()
    unsubscribe()
    dismissInAppNotification(ENDED_CARD)
  }
  function endOnceSilent() {
    callOff = afterSilence(
      EXTENSION_CALL_AUTO_END_MS,
      // A connection that broke with the call may be back soon, and nobody else would end the session then.
      () => (canAutoEndLiveVisit(getLiveVisitState()) ? endSession() : endOnceSilent()),
      engine,
    )
  }
  function ask() {
    if (!isInDoubt) endOnceSilent()
    pushInAppNotification({
      kind: 'browser-extension-call',
      phase: EXTENSION_CALL_PHASE.ENDED,
      platform,
      isInDoubt,
    })
  }
  question = { endSession, settle }
  if (isOnlySilent) callOff = afterSilence(SILENT_CALL_ENDS_MS, ask, engine)
  else ask()
}

export function askOrEndForAnotherCall(
  platform: CallPlatform | null,
  endVisit: (() => Promise<unknown>) | null,
) {
  if (question) question.endSession()
  else askAfterCall(platform, endVisit)
}

/** Of whose call, and whether for certain. */
let toldEnd: { visitId: number | null; isCertain: boolean } | null = null

/**
 * The browser stops the extension's worker whenever it is idle. It forgets then what it has told and tells it again,
 * also after "Keep recording".
 */
export function askOnceAfterCall(
  platform: CallPlatform | null,
  endVisit: (() => Promise<unknown>) | null,
  doubts: CallEndDoubts = {},
) {
  const { visitId } = getLiveVisitState()
  const isCertain = !doubts.isInDoubt && !doubts.isOnlySilent
  if (toldEnd?.visitId === visitId && (toldEnd.isCertain || !isCertain)) return
  toldEnd = { visitId, isCertain }
  askAfterCall(platform, endVisit, doubts)
}

/** The same one, perhaps in another tab. */
export function callGoesOn() {
  toldEnd = null
  keepRecordingAfterCall()
}

/** For the calls that the browser extension reports. */
export function useExtensionCalls() {
  const autoEndLiveVisit = useAutoEndLiveVisit()
  const endSessionIfClosed = useEndSessionIfClosed()
  useEffect(() => keepRecordingAfterCall, [])

  const endAfterCallTab = () => (visitOfCallTab() === null ? null : () => autoEndLiveVisit())

  function callStarted(platform: CallPlatform | null, isOtherCall: boolean) {
    // One that was ended on another device would keep this call from being recorded.
    void endSessionIfClosed()
    if (!isOtherCall) return callGoesOn()
    toldEnd = null
    const endVisit = endAfterCallTab()
    const visitId = visitOfCallTab()
    if (visitId !== null) releasePatientCapture(visitId)
    return askOrEndForAnotherCall(platform, endVisit)
  }

  return {
    callStarted,
    callEnded: (platform: CallPlatform | null, doubts: CallEndDoubts) =>
      askOnceAfterCall(platform, endAfterCallTab(), doubts),
  }
}

/** The visit that this page records from a call's tab. */
function visitOfCallTab() {
  const { visitId } = getLiveVisitState()
  return visitId !== null && hasCallTabCapture(visitId) ? visitId : null
}
