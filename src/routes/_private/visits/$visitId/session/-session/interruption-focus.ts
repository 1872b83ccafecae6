import { useEffect } from 'react'
import { rememberFocus } from '@/components/kit/overlays/focus-return'

// While a session is interrupted, its page takes no input. The focus waits at the notice, where the way back is, and
// returns to what was being written once the recording goes on.

export const INTERRUPTION_NOTICE_ID = 'interruption-notice'

/** For the dialog over the page. Without a notice the interruption is over, and the focus goes back by itself. */
export function moveFocusToNotice(event: Event) {
  const notice = document.getElementById(INTERRUPTION_NOTICE_ID)
  if (!notice) return
  event.preventDefault()
  notice.focus()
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
