import { useEffect, useState } from 'react'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'

const LOOK_EVERY_MS = 1_000
const LATE_MS = 15_000
const IN_TIME_MS = 5_000
/** After a short outage much waits, and is soon sent. */
const LATE_LOOKS = 10

/** True from when words come late over a slow line until they come in time again, or the session has ended. */
export function useIsTranscriptLate() {
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    let lateLooks = 0
    const timer = setInterval(() => {
      const lateMs = transcriptionEngine.lateMs()
      const isRunning = transcriptionEngine.getStatus() === LIVE_TRANSCRIPTION_STATUS.RUNNING
      if (lateMs >= LATE_MS) lateLooks += 1
      else if (lateMs < IN_TIME_MS && isRunning) lateLooks = 0
      setLate(lateLooks >= LATE_LOOKS)
    }, LOOK_EVERY_MS)
    return () => clearInterval(timer)
  }, [])
  return isLate
}
