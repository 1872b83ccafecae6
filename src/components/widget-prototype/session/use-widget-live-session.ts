/*
 * Turns the shell's notch events into a small session state, which falls back to idle when the
 * session ends. Without a shell it stays idle.
 */
import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import type { NotchState } from '@desktop/bridge-records'

export type WidgetLiveSession = { status: 'idle' } | { status: 'recording' | 'paused'; visitId: number }

/**
 * One shared object, so that setting it again while idle causes no new state.
 */
const NO_SESSION: WidgetLiveSession = { status: 'idle' }

/** The session that the main window records, as the shell mirrors it. */
export function useWidgetLiveSession(): WidgetLiveSession {
  const [session, setSession] = useState(NO_SESSION)
  useEffect(() => {
    const shell = desktopBridge()
    const unsubscribe = [
      shell?.onNotchStateChange((state) => setSession(toLiveSession(state))),
      shell?.onNotchSessionEnded(() => setSession(NO_SESSION)),
    ]
    return () => unsubscribe.forEach((end) => end?.())
  }, [])
  return session
}

function toLiveSession(state: NotchState): WidgetLiveSession {
  // A state without a visit id counts as idle, whatever its mode.
  if (state.mode === 'idle' || !state.visitId) return NO_SESSION
  // Every mode left here other than paused is taken as recording.
  return { status: state.mode === 'paused' ? 'paused' : 'recording', visitId: state.visitId }
}
