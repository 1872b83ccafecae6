import { useEffect } from 'react'
import { rememberFocus } from '@/components/kit/overlays/focus-return'

/** Much of the page is closed as long as an interruption lasts: the focus may have had to leave what was pressed last. */
export function useFocusAfterInterruption() {
  useEffect(() => {
    const giveFocusBack = rememberFocus()
    return () => {
      // Whoever has gone elsewhere meanwhile stays there.
      if (document.activeElement === document.body) giveFocusBack()
    }
  }, [])
}
