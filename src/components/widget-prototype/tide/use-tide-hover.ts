import { useState } from 'react'
import { useTimeLimit } from '@/hooks/use-time-limit'

const HOVER_CLOSE_DELAY_MS = 250

/** What keeps the stack open while nobody is near. */
export type PinnedSheet = 'agenda' | 'endConfirmation'

/** The stack unfolds while somebody is near, and stays so while a sheet is pinned. */
export function useTideHover() {
  const [hover, setHover] = useState<'away' | 'near' | 'leaving'>('away')
  const [pinned, setPinned] = useState<PinnedSheet | null>(null)
  useTimeLimit(hover === 'leaving', HOVER_CLOSE_DELAY_MS, () => setHover('away'))

  return {
    isOpen: hover !== 'away' || pinned !== null,
    pinned,
    enter: () => setHover('near'),
    leave: () => setHover((now) => (now === 'near' ? 'leaving' : now)),
    pin: setPinned,
    toggle: (sheet: PinnedSheet) => setPinned(pinned === sheet ? null : sheet),
    /** Closes the sheet; whoever is near keeps the stack open. */
    settle: () => setPinned(null),
    /** Closes all but the pill. */
    fold: () => {
      setPinned(null)
      setHover('away')
    },
  }
}
