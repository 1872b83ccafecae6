import { useEffect, useEffectEvent, type RefObject } from 'react'

interface SearchKeys {
  panel: RefObject<HTMLElement | null>
  /** Undefined while there is nothing to search: the browser then finds words in the page itself. */
  onOpen: (() => void) | undefined
  onClose: () => void
}

/** The keys by which people search everywhere, on the whole page but not while they type elsewhere in it. */
export function useSearchKeys({ panel, onOpen, onClose }: SearchKeys) {
  const handleKey = useEffectEvent((event: KeyboardEvent) => {
    if (isTypingElsewhere(event.target, panel.current)) return
    const isFind = (event.metaKey || event.ctrlKey) && event.key.toLowerCase() === 'f'
    if (isFind && onOpen) {
      event.preventDefault()
      onOpen()
    }
    if (event.key === 'Escape') onClose()
  })
  useEffect(() => {
    window.addEventListener('keydown', handleKey)
    return () => window.removeEventListener('keydown', handleKey)
  }, [])
}

const isTypingElsewhere = (target: EventTarget | null, panel: HTMLElement | null) =>
  target instanceof HTMLElement &&
  !panel?.contains(target) &&
  (target.isContentEditable || target.closest('input, textarea, [role=dialog]') !== null)
