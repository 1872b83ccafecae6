import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { finishWork, workLostBy } from './register'

/** The shell has to know before it is asked to quit, and then can't wait for an answer. */
const TELL_EVERY_MS = 1_000

/** What quitting would lose, as the shell names it. Of a session it knows by itself. */
function lostByQuitting() {
  const kinds = workLostBy('closing').map(({ kind }) => kind)
  return {
    audio: kinds.includes('audio'),
    text: kinds.some((kind) => kind !== 'audio' && kind !== 'session'),
  }
}

/** The shell hears of it also while nobody is signed in: some work waits for its person. */
export const useTellShellOfUnfinishedWork = () =>
  useEffect(() => {
    const bridge = desktopBridge()
    if (!bridge) return undefined
    let told = { audio: false, text: false }
    const tell = () => {
      const lost = lostByQuitting()
      if (lost.audio !== told.audio) bridge.setAudioUploadPending(lost.audio)
      if (lost.text !== told.text) bridge.setTypedTextPending(lost.text)
      told = lost
    }
    const timer = setInterval(tell, TELL_EVERY_MS)
    const stopListening = bridge.onQuitting(
      (withinMs) => void finishWork({ withinMs }).then(() => bridge.reportWorkFinished()),
    )
    return () => {
      clearInterval(timer)
      stopListening()
    }
  }, [])
