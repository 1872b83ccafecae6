import { SPEECH_LEVEL, type TranscriptionEngine } from '@/services/transcription'

/**
 * Runs it once nobody was heard for so long, neither at the microphone nor in the call. Gives the function that calls it
 * off.
 */
export function afterSilence(silenceMs: number, run: () => void, engine: Pick<TranscriptionEngine, 'on'>) {
  let timer = setTimeout(end, silenceMs)
  const unsubscribe = engine.on('audioLevel', (level) => {
    if (level < SPEECH_LEVEL) return
    clearTimeout(timer)
    timer = setTimeout(end, silenceMs)
  })
  function callOff() {
    clearTimeout(timer)
    unsubscribe()
  }
  function end() {
    callOff()
    run()
  }
  return callOff
}
