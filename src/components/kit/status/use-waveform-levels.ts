import { useLayoutEffect, type RefObject } from 'react'
import { flipTo } from './waveform-flipbook'
import { subscribeWaveformTicker } from './waveform-ticker'

/** The part of its way to a new level that the meter goes with each tick. A transition would cost ten times as much. */
const EASING = 0.7
const CLOSE_ENOUGH = 0.01

const easeTo = (level: number, from: number) => {
  const eased = from + (level - from) * EASING
  return Math.abs(level - eased) < CLOSE_ENOUGH ? level : eased
}

/** Moves the strip behind its window to the live level, and only while the window is on screen. */
export function useWaveformLevels(stripRef: RefObject<SVGElement | null>, levelRef: RefObject<number>) {
  // Before the first paint.
  useLayoutEffect(() => {
    const strip = stripRef.current
    if (!strip?.parentElement) return undefined

    let shownLevel = levelRef.current
    function showLevel(level: number) {
      shownLevel = level
      const place = flipTo(level)
      if (strip && strip.style.transform !== place) strip.style.transform = place
    }
    function followLevel() {
      const level = levelRef.current
      if (level !== shownLevel) showLevel(easeTo(level, shownLevel))
    }
    showLevel(shownLevel)

    let unsubscribe: (() => void) | undefined
    const observer = new IntersectionObserver((observations) => {
      unsubscribe?.()
      unsubscribe = observations.at(-1)?.isIntersecting ? subscribeWaveformTicker(followLevel) : undefined
    })
    observer.observe(strip.parentElement)
    return () => {
      observer.disconnect()
      unsubscribe?.()
    }
  }, [stripRef, levelRef])
}
