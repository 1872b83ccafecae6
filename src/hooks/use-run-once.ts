import { useEffect, useEffectEvent, useRef } from 'react'

/** Runs the callback once, after the component has first been drawn. */
export function useRunOnce(callback: () => void) {
  const hasRun = useRef(false)
  const run = useEffectEvent(callback)
  useEffect(() => {
    if (hasRun.current) return
    hasRun.current = true
    run()
  }, [])
}
