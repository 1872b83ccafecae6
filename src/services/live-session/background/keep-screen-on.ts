import { useEffect } from 'react'
import { isMobileDevice } from '@/utils/client-environment'
import { useLiveVisitStore } from '../live-visit/live-visit-store'
import { isListening } from '../live-visit/records'

/** A phone that lies on the desk turns its screen off, and with it the page's microphone. */
export function useKeepScreenOn() {
  const isOn = useLiveVisitStore(isListening)
  useEffect(() => (isOn && isMobileDevice() ? keepScreenOn() : undefined), [isOn])
}

/** Gives the function that lets it turn off again. */
function keepScreenOn() {
  const keeping = new AbortController()
  const { signal } = keeping

  async function hold() {
    if (document.visibilityState === 'hidden' || !('wakeLock' in navigator)) return
    // Refused when the battery is low.
    const lock = await navigator.wakeLock.request('screen').catch(() => null)
    const letGo = () => void lock?.release()
    if (signal.aborted) letGo()
    else signal.addEventListener('abort', letGo)
  }

  void hold()
  // The browser lets go of it whenever the page is out of sight.
  document.addEventListener('visibilitychange', () => void hold(), { signal })
  return () => keeping.abort()
}
