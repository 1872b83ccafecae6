import { BACKGROUND_START_FAILURE, type BackgroundStartFailure } from '@/services/browser-extension'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'

const RECORDING_WAIT_MS = 15_000

/** Settles as soon as the engine records or gives up. */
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
      else if (transcriptionStatus === LIVE_TRANSCRIPTION_STATUS.ERROR) settle(false)
    }
    const timer = setTimeout(() => settle(false), RECORDING_WAIT_MS)
    const unsubscribe = useLiveVisitStore.subscribe(check)
    check()
  })

/** What keeps the session that was just started from being heard. */
export async function waitUntilRecording(): Promise<BackgroundStartFailure | null> {
  if (!(await engineRecords())) return BACKGROUND_START_FAILURE.NOT_RECORDING
  // In a page that nobody has clicked in, the browser keeps all sound still.
  return (await transcriptionEngine.resumeAudio()) ? null : BACKGROUND_START_FAILURE.AUDIO_BLOCKED
}
