import { useEffect, useRef } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'

/** The input level between 0 and 1. It comes twenty times a second, so the meters read it without a render. */
export function useWidgetAudioLevel(isListening: boolean) {
  const levelRef = useRef(0)
  useEffect(() => {
    if (!isListening) return undefined
    const unsubscribe = desktopBridge()?.onWidgetAudioLevel((level) => {
      levelRef.current = level
    })
    return () => {
      unsubscribe?.()
      levelRef.current = 0
    }
  }, [isListening])
  return levelRef
}
