import { useEffect } from 'react'
import { holdAutomaticReload } from '@/services/app-version'
import { audioUploadQueue, isAnyFileSending } from '@/services/audio-upload'
import { holdSession } from '@/services/auth'
import { isAnyVisitCompletionPending, isLiveVisitStatus } from '@/services/visits'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { useIsRecordingActive } from '../live-visit/recording-guards'

const isAnythingUnfinished = () =>
  isLiveVisitStatus(getLiveVisitState().visitStatus) ||
  isAnyVisitCompletionPending() ||
  audioUploadQueue.hasAudioToSend() ||
  isAnyFileSending()

holdAutomaticReload(isAnythingUnfinished)

/** Lets the browser ask before a session or its audio is left behind. The desktop shell asks for itself. */
export const useSessionBeforeUnloadGuard = () =>
  useEffect(() => {
    if (IS_DESKTOP_APP) return undefined
    const guard = new AbortController()
    const askWhenUnfinished = (event: BeforeUnloadEvent) => {
      if (isAnythingUnfinished()) event.preventDefault()
    }
    window.addEventListener('beforeunload', askWhenUnfinished, { signal: guard.signal })
    return () => guard.abort()
  }, [])

/** For the other tabs. */
export function useHoldSession() {
  const isRecording = useIsRecordingActive()
  useEffect(() => (isRecording ? holdSession() : undefined), [isRecording])
}
