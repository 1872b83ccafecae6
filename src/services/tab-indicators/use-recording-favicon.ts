import { useEffect } from 'react'
import {
  LIVE_TRANSCRIPTION_STATUS,
  transcriptionEngine,
  type LiveTranscriptionStatus,
  type TranscriptionEngine,
} from '@/services/transcription'
import { restoreFavicon, setLevelFavicon, setPausedFavicon } from './favicon'

const DRAW_EVERY_MS = 100
const RESTING = [0, 0, 0, 0]

/** How loud speech is depends on the microphone: the loudest sound of the last seconds counts as full. */
function createLevelMapping() {
  const SILENCE = 0.01
  const QUIETEST_SPEECH = 0.02
  const DECAY = 0.97
  let loudest = QUIETEST_SPEECH
  return (level: number) => {
    loudest = Math.max(level, loudest * DECAY, QUIETEST_SPEECH)
    return level < SILENCE ? 0 : level / loudest
  }
}

type Engine = Pick<TranscriptionEngine, 'on' | 'getStatus'>

/** Moves the tab's picture with the voice. Gives the function that ends it. */
export function followRecording(engine: Engine) {
  const toBarLevel = createLevelMapping()
  let levels = RESTING
  let loudestSinceDrawn = 0
  let drawnAt = -Infinity
  let isRunning = false
  let isChanged = false

  function restore() {
    if (isChanged) restoreFavicon()
    isChanged = false
  }

  function followStatus(status: LiveTranscriptionStatus) {
    if (status === LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING) return
    levels = RESTING
    isRunning = status === LIVE_TRANSCRIPTION_STATUS.RUNNING
    const isPaused = status === LIVE_TRANSCRIPTION_STATUS.PAUSED
    if (!isRunning && !isPaused) return restore()
    isChanged = true
    return isRunning ? setLevelFavicon(levels) : setPausedFavicon()
  }

  function followLevel(level: number) {
    if (!isRunning) return
    loudestSinceDrawn = Math.max(loudestSinceDrawn, level)
    const now = performance.now()
    if (now - drawnAt < DRAW_EVERY_MS) return
    const shown = levels
    levels = [...levels.slice(1), toBarLevel(loudestSinceDrawn)]
    loudestSinceDrawn = 0
    drawnAt = now
    const isMoving = levels.some((each, index) => each !== shown[index])
    if (isMoving) setLevelFavicon(levels)
  }

  followStatus(engine.getStatus())
  const unsubscribe = [engine.on('statusChange', followStatus), engine.on('inputLevel', followLevel)]
  return () => {
    for (const end of unsubscribe) end()
    restore()
  }
}

export function useRecordingFavicon(isEnabled: boolean) {
  useEffect(() => (isEnabled ? followRecording(transcriptionEngine) : undefined), [isEnabled])
}
