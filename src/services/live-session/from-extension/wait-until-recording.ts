import { BACKGROUND_START_FAILURE, type BackgroundStartFailure } from '@/services/browser-extension'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'
import { isRunningVisitStatus } from '@/services/visits/records'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'

const RECORDING_WAIT_MS = 15_000

/** The clinician was quicker, and has ended or paused the session: it is theirs, and nothing may take it back. */
function isInHand() {
  const { completionInProgress, sessionInterrupted, visitStatus } = getLiveVisitState()
  return completionInProgress || (!isRunningVisitStatus(visitStatus) && !sessionInterrupted)
}

/** Settles as soon as the engine records or gives up, or nobody waits for it any more. */
const engineRecords = () =>
  new Promise<boolean>((resolve) => {
    const settle = (isRecording: boolean) => {
      clearTimeout(timer)
      unsubscribe()
      resolve(isRecording)
    }
    const check = () => {
      const { transcriptionStatus } = getLiveVisitState()
      if (transcriptionStatus === LIVE_TRANSCRIPTION_STATUS.RUNNING) settle(true)
      else if (transcriptionStatus === LIVE_TRANSCRIPTION_STATUS.ERROR || isInHand()) settle(false)
    }
    const timer = setTimeout(() => settle(false), RECORDING_WAIT_MS)
    const unsubscribe = useLiveVisitStore.subscribe(check)
    check()
  })

/** What keeps the session that was just started from being heard. */
export async function waitUntilRecording(): Promise<BackgroundStartFailure | null> {
  const isRecording = await engineRecords()
  // In a page that nobody has clicked in, the browser keeps all sound still.
  const isHeard = isRecording && (await transcriptionEngine.resumeAudio())
  if (isHeard || isInHand()) return null
  return isRecording ? BACKGROUND_START_FAILURE.AUDIO_BLOCKED : BACKGROUND_START_FAILURE.NOT_RECORDING
}
