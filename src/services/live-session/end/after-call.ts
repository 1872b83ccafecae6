import { useEffect, useEffectEvent } from 'react'
import { z } from 'zod'
import { create } from 'zustand'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t } from '@/i18n'
import type { CallPlatform } from '@/services/browser-extension'
import {
  CALL_DOUBT_COPY,
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  extensionCallNotificationKey,
  pushInAppNotification,
  SESSION_ALERT_TYPE,
  type CallDoubt,
} from '@/services/notifications'
import { hasCallTabCapture, releasePatientCapture } from '@/services/patient-audio'
import { closePushNotifications, showSystemOrInAppNotification } from '@/services/push'
import { SPEECH_LEVEL, transcriptionEngine, type TranscriptionEngine } from '@/services/transcription'
import { LIVE_TRANSCRIPTION_STATUS } from '@/services/transcription/records'
import { isCallVisit, isRunningVisitStatus, VISIT_STOP_REASON } from '@/services/visits/records'
import { tabStorage } from '@/utils/local-storage'
import { SOURCE } from '@desktop/analytics-source'
import type { EndedCall } from '@desktop/bridge-records'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { hasLiveVisit, whenCompletionIsOver } from '../live-visit/recording-guards'
import { isListening, type LiveVisit } from '../live-visit/records'
import { pauseSession } from '../start/pause-and-resume'
import { canEndLiveVisit } from './end-live-visit'
import { showEndFailed } from './queued-completion'
import { afterNews, CALL_ON, patienceMs, type CallNews, type RecordedCall } from './recorded-call'
import { useCompleteVisit } from './use-complete-visit'

// Who ends a session after its call. Only a telehealth session has one: the browser extension notices it in a tab, the
// desktop shell by who holds the microphone. What follows from their news stands in `recorded-call`.

interface FollowedCall {
  visitId: number | null
  call: RecordedCall
  platform: CallPlatform | null
  /** As the desktop shell describes it. */
  endedCall?: EndedCall
  /** False for a session that doesn't record the call's tab: the call may be another one, and ends nothing. */
  endsSession: boolean
}

const NO_CALL: FollowedCall = { visitId: null, call: CALL_ON, platform: null, endsSession: false }
/** A page that is loaded again goes on waiting for its clinician. */
const WAITING_KEY = 'halvend:session-that-waits'

function callBeforeReload(): FollowedCall {
  const visitId = tabStorage.readJson(WAITING_KEY, z.number())
  tabStorage.remove(WAITING_KEY)
  return visitId === undefined ? NO_CALL : { ...NO_CALL, visitId, call: { is: 'left' }, endsSession: true }
}

function keepWaiting() {
  if (isSessionWaiting()) tabStorage.write(WAITING_KEY, `${getLiveVisitState().visitId}`)
}

const useFollowedCall = create<FollowedCall>(callBeforeReload)

const isOfCall = ({ visitConfig }: LiveVisit) => isCallVisit(visitConfig)

/** A session in trouble is for the clinician to end: what it still holds could get lost. */
const canAutoEndLiveVisit = (live: LiveVisit) =>
  canEndLiveVisit() &&
  isOfCall(live) &&
  !live.sessionInterrupted &&
  live.transcriptionStatus !== LIVE_TRANSCRIPTION_STATUS.RECONNECTING

/** What is known of the live session's call. */
function followedCall(): FollowedCall {
  const { visitId } = getLiveVisitState()
  const followed = useFollowedCall.getState()
  const endsSession = visitId !== null && hasCallTabCapture(visitId)
  return followed.visitId === visitId
    ? { ...followed, endsSession: followed.endsSession || endsSession }
    : { ...NO_CALL, visitId, endsSession }
}

const forgetCall = () => useFollowedCall.setState(NO_CALL, true)

export function hearOfCall(news: CallNews, about: Partial<FollowedCall> = {}) {
  const live = getLiveVisitState()
  if (live.visitId === null || !canEndLiveVisit() || !isOfCall(live)) return
  const followed = { ...followedCall(), ...about }
  useFollowedCall.setState({ ...followed, call: afterNews(followed.call, news) }, true)
}

/** The clinician's choice. */
export const keepRecordingAfterCall = () => hearOfCall('keep recording')

/** The clinician is in another call: this session gives way to the next one, else it may go on. */
export const isSessionWaiting = () =>
  followedCall().call.is === 'left' && hasLiveVisit() && !getLiveVisitState().completionInProgress

/** Nobody knows whether the call is over, or whose it is now. */
function isInDoubt() {
  const { call } = followedCall()
  return call.is === 'heard again' || ((call.is === 'asked' || call.is === 'kept') && !call.isOver)
}

/** A card says already that nobody is heard. */
export const isSilenceTold = () => {
  const { call } = followedCall()
  return call.is === 'asked' && !call.isOver
}

/** Does what follows from the news, and notices silence. Gives the function that ends it. */
export function followCall(
  endSession: (endedCall?: EndedCall) => unknown,
  engine: Pick<TranscriptionEngine, 'on'> = transcriptionEngine,
) {
  let timer: ReturnType<typeof setTimeout> | undefined

  function awaitSilence() {
    clearTimeout(timer)
    const silenceMs = patienceMs(followedCall().call)
    if (silenceMs !== null && hasLiveVisit()) timer = setTimeout(noticeSilence, silenceMs)
  }
  function noticeSilence() {
    const { call, endsSession } = followedCall()
    if (endsSession && tellsSilence(call)) hearOfCall('silence')
    else awaitSilence()
  }

  function hearVoice() {
    awaitSilence()
    if (useFollowedCall.getState().call.is !== 'on') hearOfCall('somebody speaks')
  }

  const subscriptions = [
    engine.on('audioLevel', (level) => level >= SPEECH_LEVEL && hearVoice()),
    // Of a low voice in a loud room the words tell.
    engine.on('turn', hearVoice),
    useFollowedCall.subscribe((followed, before) => {
      if (followed.call === before.call) return
      awaitSilence()
      act(followed, endSession)
    }),
    useLiveVisitStore.subscribe((live, before) => {
      const isRunning = isRunningVisitStatus(live.visitStatus)
      if (live.visitId === before.visitId && isRunning === isRunningVisitStatus(before.visitStatus)) return
      // Whoever resumes it by hand is back. Whoever pauses it is there, too, and asked about no silence.
      if (isRunning ? followedCall().call.is === 'left' : isInDoubt()) hearOfCall('call goes on')
      if (!hasLiveVisit()) forgetCall()
      awaitSilence()
    }),
  ]
  return () => {
    forgetCall()
    clearTimeout(timer)
    subscriptions.forEach((end) => end())
  }
}

/** A pause is silent, too. */
function tellsSilence(call: RecordedCall) {
  const live = getLiveVisitState()
  if (!canAutoEndLiveVisit(live)) return false
  if (call.is === 'left' || (call.is === 'asked' && call.isOver)) return true
  return isListening(live)
}

function act(
  { visitId, call, platform, endedCall }: FollowedCall,
  endSession: (call?: EndedCall) => unknown,
) {
  if (call.is === 'heard again') return askAboutCall(platform, 'who-speaks')
  if (call.is === 'asked') return askAboutCall(platform, call.isOver ? undefined : 'is-it-over')
  withdrawQuestion()
  if (call.is === 'over') endSession(endedCall)
  else if (call.is === 'left' && visitId !== null) {
    pauseSession({ id: visitId, ...getLiveVisitState().visitConfig }, SOURCE.EXTENSION)
  }
}

const ENDED_CARD = extensionCallNotificationKey(EXTENSION_CALL_PHASE.ENDED)

function askAboutCall(platform: CallPlatform | null, doubt?: CallDoubt) {
  const card = { kind: 'browser-extension-call', phase: EXTENSION_CALL_PHASE.ENDED, platform } as const
  pushInAppNotification(doubt ? { ...card, doubt } : card)
  closeNotices(doubt)
  if (!doubt) return
  dismissInAppNotification(SESSION_ALERT_TYPE.sessionNoAudio)
  // Whoever is in the call doesn't see this page.
  const { title, subtitle } = CALL_DOUBT_COPY[doubt]
  const system = {
    title: t(title),
    body: t(subtitle),
    tag: noticeOf(doubt),
    openUrl: location.href,
  }
  void showSystemOrInAppNotification({ system, showInApp: () => {} })
}

function withdrawQuestion() {
  dismissInAppNotification(ENDED_CARD)
  closeNotices()
}

/** The system says nothing of a notice that takes the place of another: each question has its own. */
const noticeOf = (doubt: string) => `${ENDED_CARD}-${doubt}`

function closeNotices(except?: CallDoubt) {
  for (const doubt of Object.keys(CALL_DOUBT_COPY)) {
    if (doubt !== except) closePushNotifications(noticeOf(doubt)).catch(() => {})
  }
}

/** For the calls that are reported, and for their silence. */
export function useCallOfSession() {
  const endVisit = useCompleteVisit()
  const endSession = useEffectEvent(async (endedCall?: EndedCall) => {
    const live = getLiveVisitState()
    const { visitId } = live
    if (visitId === null || !canAutoEndLiveVisit(live)) return
    try {
      await endVisit({ visitId, endedCall, stopReason: VISIT_STOP_REASON.AutoEndCallFinished })
      if (endedCall) desktopBridge()?.focusMainWindow()
    } catch {
      showEndFailed()
    }
  })
  useEffect(() => {
    const bridge = desktopBridge()
    addEventListener('pagehide', keepWaiting)
    const subscriptions = [
      () => removeEventListener('pagehide', keepWaiting),
      followCall((endedCall) => endSession(endedCall)),
      bridge?.onCallEnded((endedCall) => hearOfCall('call over', { endedCall, endsSession: true })),
      bridge?.onCallStarted(() => void askForNextCall()),
    ]
    return () => subscriptions.forEach((end) => end?.())
  }, [])
}

/**
 * The desktop shell can't tell the next patient from a call that is joined again, or in which the clinician was muted: the
 * session goes on, and a card of the shell asks. Also while the last words are waited for: as long as a session is open,
 * the shell offers none by itself.
 */
async function askForNextCall() {
  if (followedCall().call.is === 'on' && !getLiveVisitState().completionInProgress) return
  await whenCompletionIsOver()
  hearOfCall('call goes on')
  desktopBridge()?.offerSessionForCall()
}

/** The next patient is never heard in this session. */
export function hearOfOtherCall(platform: CallPlatform | null) {
  const { visitId, call, endsSession } = followedCall()
  // The clinician has paused it: so it stays, until they go on.
  if (endsSession && call.is === 'on' && !isListening(getLiveVisitState())) return
  hearOfCall(endsSession ? 'another call' : 'call over', { platform })
  if (visitId !== null && endsSession) releasePatientCapture(visitId)
}
