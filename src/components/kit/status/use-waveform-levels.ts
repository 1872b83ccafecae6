import { useLayoutEffect, type RefObject } from 'react'
import { shrunkTo, WAVEFORM_BARS, waveformBarHeight } from './waveform-bars'
import { subscribeWaveformTicker } from './waveform-ticker'

/**
 * The part of its way to a new level that a bar goes with each tick. A transition would look the same and cost ten
 * times as much: two meters would take a tenth of a core.
 */
const EASING = 0.7
const CLOSE_ENOUGH = 0.01

const easeTo = (level: number, from: number) => {
  const eased = from + (level - from) * EASING
  return Math.abs(level - eased) < CLOSE_ENOUGH ? level : eased
}

type WaveformLevels = {
  /** Holds one child for each bar. */
  rowRef: RefObject<HTMLElement | null>
  isRecording: boolean
  levelRef?: RefObject<number>
}

/** Writes the live level straight onto the bars, and only while the row is on screen. */
export function useWaveformLevels({ rowRef, isRecording, levelRef }: WaveformLevels) {
  // Before the first paint: bars without a level stand at their peak.
  useLayoutEffect(() => {
    const row = rowRef.current
    if (!isRecording || !levelRef || !row) return undefined

    let shownLevel = levelRef.current
    function showLevel(level: number) {
      shownLevel = level
      WAVEFORM_BARS.forEach((bar, index) => {
        const element = row?.children[index]
        if (element instanceof HTMLElement) element.style.scale = shrunkTo(waveformBarHeight(bar, level), bar)
      })
    }
    function followLevel() {
      const level = levelRef?.current ?? 0
      if (level !== shownLevel) showLevel(easeTo(level, shownLevel))
    }
    showLevel(shownLevel)

    let unsubscribe: (() => void) | undefined
    const observer = new IntersectionObserver((observations) => {
      unsubscribe?.()
      unsubscribe = observations.at(-1)?.isIntersecting ? subscribeWaveformTicker(followLevel) : undefined
    })
    observer.observe(row)
    return () => {
      observer.disconnect()
      unsubscribe?.()
    }
  }, [rowRef, isRecording, levelRef])
}
