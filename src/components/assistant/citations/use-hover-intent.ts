import { useEffect, useState, type PointerEvent } from 'react'

const OPEN_DELAY_MS = 100
const CLOSE_DELAY_MS = 150

/** Opens under a mouse that rests, and gives it the time to cross the gap between a chip and its popover. */
export function useHoverIntent() {
  const [isOpen, setOpen] = useState(false)
  const [wanted, setWanted] = useState<{ isOpen: boolean; afterMs: number } | null>(null)

  useEffect(() => {
    if (!wanted) return undefined
    const timer = setTimeout(() => setOpen(wanted.isOpen), wanted.afterMs)
    return () => clearTimeout(timer)
  }, [wanted])

  function setNow(next: boolean) {
    setWanted(null)
    setOpen(next)
  }
  const closeSoon = () => setWanted({ isOpen: false, afterMs: CLOSE_DELAY_MS })
  return {
    isOpen,
    open: () => setNow(true),
    close: () => setNow(false),
    closeSoon,
    /** For the chip and for its popover; a finger does not hover. */
    hoverHandlers: {
      onPointerEnter: ({ pointerType }: PointerEvent) => {
        if (pointerType !== 'mouse') return
        if (isOpen) setNow(true)
        else setWanted({ isOpen: true, afterMs: OPEN_DELAY_MS })
      },
      onPointerLeave: ({ pointerType }: PointerEvent) => {
        if (pointerType === 'mouse') closeSoon()
      },
    },
  }
}
