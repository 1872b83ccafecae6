import { type RefObject, useEffect, useRef } from 'react'
import { levelToBarHeight, REST_HEIGHT } from './level-to-bar-height'

const LEVEL_BAR_COUNT = 14
const LEVEL_BAR_FRAME_MS = 45

/** The latest sound, moving to the left. Drawn past React, 20 times a second. */
export function DictateLevelBars({ levelRef }: { levelRef: RefObject<number> }) {
  const rowRef = useRef<HTMLSpanElement>(null)

  useEffect(() => {
    const heights = Array.from({ length: LEVEL_BAR_COUNT }, () => REST_HEIGHT)
    let shiftedAtMs = -Infinity
    let frame = requestAnimationFrame(draw)
    function draw(nowMs: number) {
      frame = requestAnimationFrame(draw)
      if (nowMs - shiftedAtMs < LEVEL_BAR_FRAME_MS) return
      shiftedAtMs = nowMs
      heights.shift()
      heights.push(levelToBarHeight(levelRef.current))
      for (const [index, bar] of [...(rowRef.current?.children ?? [])].entries()) {
        if (bar instanceof HTMLElement) bar.style.height = `${heights[index]}px`
      }
    }
    return () => cancelAnimationFrame(frame)
  }, [levelRef])

  return (
    <span ref={rowRef} aria-hidden className="flex h-6 items-center gap-[3px]">
      {Array.from({ length: LEVEL_BAR_COUNT }, (_, index) => (
        <span
          key={index}
          className="w-[3px] rounded-full bg-brand-foreground-subtle transition-[height] duration-100"
          style={{ height: REST_HEIGHT }}
        />
      ))}
    </span>
  )
}
