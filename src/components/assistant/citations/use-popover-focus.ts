/*
 * Moves the focus between a chip and its popover, as if the popover came right after the chip in
 * the page.
 */
import { useRef, type FocusEvent, type KeyboardEvent } from 'react'

const FOCUSABLE_IN_POPOVER = 'a[href], button'

type PopoverControls = { open: () => void; close: () => void; closeSoon: () => void }

/** The keyboard finds the popover of a chip right behind the chip, wherever on the page it is drawn. */
export function usePopoverFocus({ open, close, closeSoon }: PopoverControls) {
  const chip = useRef<HTMLButtonElement>(null)
  const popover = useRef<HTMLDivElement>(null)

  // Read afresh at each call, since the content can change; without a popover the list is empty.
  const items = () => [...(popover.current?.querySelectorAll<HTMLElement>(FOCUSABLE_IN_POPOVER) ?? [])]
  function enterPopover() {
    open()
    // Waits a frame, because a popover that has just been told to open may not be drawn yet.
    requestAnimationFrame(() => items()[0]?.focus())
  }
  const returnFocus = () => chip.current?.focus()

  function handleChipKey(event: KeyboardEvent) {
    // Tab is taken over only when there is something to land on; otherwise the browser moves on as
    // usual. The down arrow opens the popover in either case.
    const isEntering = event.key === 'Tab' && !event.shiftKey && items().length > 0
    if (event.key !== 'ArrowDown' && !isEntering) return
    event.preventDefault()
    enterPopover()
  }
  function handlePopoverKey(event: KeyboardEvent) {
    if (event.key !== 'Tab') return
    const focusable = items()
    if (event.shiftKey && event.target === focusable[0]) {
      event.preventDefault()
      returnFocus()
    } else if (!event.shiftKey && event.target === focusable.at(-1)) {
      // From the chip the browser goes on to what follows it.
      returnFocus()
      // Follows the return of the focus, so that the focused link is not removed first.
      close()
    }
  }
  function handleEscape() {
    // Focus that is elsewhere stays where it is.
    if (popover.current?.contains(document.activeElement)) returnFocus()
  }
  function handleBlur({ relatedTarget }: FocusEvent) {
    // Moving between chip and popover counts as staying. Focus that goes nowhere has a null
    // target, which neither contains.
    const isWithin = [chip, popover].some(({ current }) => current?.contains(relatedTarget))
    if (!isWithin) closeSoon()
  }

  return {
    chip,
    popover,
    enterPopover,
    chipHandlers: { onKeyDown: handleChipKey, onBlur: handleBlur },
    popoverHandlers: { onKeyDown: handlePopoverKey, onEscape: handleEscape, onBlur: handleBlur },
  }
}
