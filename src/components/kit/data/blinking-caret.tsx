import { useEffect, useRef } from 'react'

const BLINK_MS = 550

/**
 * Stands where text appears next. It is switched on and off as in a text field: fading keeps the browser drawing sixty
 * frames a second, which cost as much as the recording that it shows.
 */
export function BlinkingCaret() {
  const caretRef = useRef<HTMLSpanElement>(null)
  useEffect(() => {
    const blinking = setInterval(() => caretRef.current?.toggleAttribute('data-off'), BLINK_MS)
    return () => clearInterval(blinking)
  }, [])
  return (
    <span
      ref={caretRef}
      aria-hidden
      className="ml-0.5 inline-block h-4 w-0.5 bg-brand-background align-text-bottom will-change-[opacity] data-off:opacity-0"
    />
  )
}
