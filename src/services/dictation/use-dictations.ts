import { useLayoutEffect, useRef, useState } from 'react'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { createDictateCaptureSession } from '@/services/transcription'
import { createAudioLevelSender } from './audio-level-sender'
import { applyDictateCleanup, fetchDictateToken } from './dictated-text'
import { IDLE_VIEW, toActivity } from './dictation-view'
import { loadDictateKeyterms } from './keyterms'
import { type CompletedDictation, type DictationDeps, runDictations } from './run-dictations'

/** Carries the shell's dictations out while it is mounted. Gives what to show of them. */
export function useDictations() {
  const [view, setView] = useState(IDLE_VIEW)
  const levelRef = useRef(0)

  // As soon as the page stands: it ends whatever the shell has begun before.
  useLayoutEffect(() => {
    const shell = desktopBridge()
    return (
      shell &&
      runDictations({
        shell,
        startCapture,
        cleanUp: applyDictateCleanup,
        levels: createAudioLevelSender(shell),
        onPeak(peak) {
          levelRef.current = peak
        },
        onView(next) {
          setView(next)
          // The widget shows it: this window is invisible.
          shell.dictateReportActivity(toActivity(next))
        },
        onCompleted: reportCompleted,
        memory: sessionStorage,
      })
    )
  }, [])

  return { ...view, levelRef }
}

const startCapture: DictationDeps['startCapture'] = (language, onLevel) =>
  createDictateCaptureSession({ getToken: fetchDictateToken, setup: loadDictateKeyterms(language), onLevel })

const reportCompleted = ({ cleanupApplied, durationSeconds, language, source }: CompletedDictation) =>
  track(ANALYTICS_EVENT.DICTATION_COMPLETED, {
    cleanup_applied: cleanupApplied,
    duration_seconds: durationSeconds,
    language: language ?? 'auto',
    source,
  })
