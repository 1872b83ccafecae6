import { useEffect, useState } from 'react'
import { rememberFocus } from '@/components/kit/overlays/focus-return'
import { canTakeFocus } from '@/utils/focus-and-presses/focus-place'

// As long as an interruption lasts, only the notes of the page are open. Whoever writes them goes on; else the focus
// waits at the notice, where the way back is, and returns to where it was once the recording goes on.

export const INTERRUPTION_NOTICE_ID = 'interruption-notice'

/** For a dialog over the page. Without a notice the interruption is over, and the focus goes back by itself. */
export function useFocusAfterDialog() {
  const [before] = useState(() => document.activeElement)
  return (event: Event) => {
    const notice = document.getElementById(INTERRUPTION_NOTICE_ID)
    const isWriting = before instanceof HTMLTextAreaElement && canTakeFocus(before)
    if (!notice || isWriting) return
    event.preventDefault()
    notice.focus()
  }
}

/** For what stands there as long as the interruption lasts. */
export function useFocusAfterInterruption() {
  useEffect(() => {
    const giveFocusBack = rememberFocus()
    return () => {
      // Whoever has gone elsewhere meanwhile stays there.
      if (document.activeElement === document.body) giveFocusBack()
    }
  }, [])
}
