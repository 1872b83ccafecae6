import { useEffect, useEffectEvent } from 'react'
import { FEEDBACK_ATTACHMENT_TYPES } from '@/services/feedback'

const isAccepted = ({ type }: File) => Object.hasOwn(FEEDBACK_ATTACHMENT_TYPES, type)

/** Takes a picture or a video that is pasted anywhere. Everything else is pasted as usual. */
export function usePastedAttachment(onPaste: (file: File) => void) {
  const take = useEffectEvent((event: ClipboardEvent) => {
    const file = Array.from(event.clipboardData?.files ?? []).find(isAccepted)
    if (!file) return
    event.preventDefault()
    // The drop area would take it once more.
    event.stopPropagation()
    onPaste(file)
  })
  useEffect(() => {
    const watch = new AbortController()
    document.addEventListener('paste', (event) => take(event), { capture: true, signal: watch.signal })
    return () => watch.abort()
  }, [])
}
