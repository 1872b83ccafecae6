import { useEffect, type RefObject } from 'react'
import { WAVEFORM_BARS, waveformBarHeight } from './waveform-bars'
import { subscribeWaveformTicker } from './waveform-ticker'

type WaveformLevels = {
  /** Holds one child for each bar. */
  rowRef: RefObject<HTMLElement | null>
  isRecording: boolean
  levelRef?: RefObject<number>
}

/** Writes the live level straight onto the bars, and only while the row is on screen. */
export function useWaveformLevels({ rowRef, isRecording, levelRef }: WaveformLevels) {
  useEffect(() => {
    const row = rowRef.current
    if (!isRecording || !levelRef || !row) return undefined

    let appliedLevel = -1
    function applyLevel() {
      const level = levelRef?.current ?? 0
      if (level === appliedLevel) return
      appliedLevel = level
      WAVEFORM_BARS.forEach((bar, index) => {
        const element = row?.children[index]
        if (element instanceof HTMLElement) element.style.height = `${waveformBarHeight(bar, level)}px`
      })
    }
    applyLevel()

    let unsubscribe: (() => void) | undefined
    const observer = new IntersectionObserver((observations) => {
      unsubscribe?.()
      unsubscribe = undefined
      if (!observations.at(-1)?.isIntersecting) return
      appliedLevel = -1
      unsubscribe = subscribeWaveformTicker(applyLevel)
    })
    observer.observe(row)
    return () => {
      observer.disconnect()
      unsubscribe?.()
    }
  }, [rowRef, isRecording, levelRef])
}
