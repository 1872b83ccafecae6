import { useEffect, useState } from 'react'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'

const LOOK_EVERY_MS = 1_000
const LATE_MS = 10_000
/** After an outage much waits, and is soon sent. */
const LATE_LOOKS = 10

/** True from when speech waits for a slow line until all of it is sent, or the session has ended. */
export function useIsTranscriptLate() {
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    let lateLooks = 0
    const timer = setInterval(() => {
      const waitingMs = transcriptionEngine.waitingMs()
      const isRunning = transcriptionEngine.getStatus() === LIVE_TRANSCRIPTION_STATUS.RUNNING
      if (waitingMs >= LATE_MS) lateLooks += 1
      else if (waitingMs === 0 && isRunning) lateLooks = 0
      setLate(lateLooks >= LATE_LOOKS)
    }, LOOK_EVERY_MS)
    return () => clearInterval(timer)
  }, [])
  return isLate
}
