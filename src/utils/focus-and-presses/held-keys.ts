const BUTTONS = 'button, summary, input:is([type=checkbox], [type=radio]), [role=option], [role^=menuitem]'

const PRESSED_BY: Partial<Record<string, string>> = {
  // In a line of text it sends the form, or chooses from a list.
  Enter: `${BUTTONS}, a, input`,
  // On a link it scrolls.
  ' ': BUTTONS,
  // Closes a list, then the form around it, wherever the focus is.
  Escape: '*',
}

/**
 * A key that is held repeats itself after half a second, and would press whatever has the focus by then: the first entry
 * of the menu that it has just opened, as "In-person" below "Start session".
 */
export function pressOnceWhileHeld() {
  const hold = (event: KeyboardEvent) => {
    const pressed = PRESSED_BY[event.key]
    if (!event.repeat || !pressed || !(event.target instanceof Element && event.target.matches(pressed)))
      return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('keydown', hold, { capture: true })
}
