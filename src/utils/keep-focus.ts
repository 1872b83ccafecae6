import { canTakeFocus, findFocusNear, placeOf, type FocusPlace } from './focus-place'

/** The time in which a screen may place the focus itself. */
const GRACE_MS = 100

/**
 * For people who use the keyboard: when what has the focus leaves the page, the focus goes to what is nearest. When
 * it was only switched off, as a button is while it works, the focus returns to it afterwards.
 */
export function keepFocus() {
  let place: FocusPlace | undefined
  let isKeyboardUsed = false
  let timer: ReturnType<typeof setTimeout> | undefined

  document.addEventListener('pointerdown', () => (isKeyboardUsed = false), { capture: true })
  document.addEventListener('keydown', () => (isKeyboardUsed = true), { capture: true })
  document.addEventListener('focusin', ({ target }) => {
    if (target instanceof HTMLElement) place = placeOf(target)
  })
  // Whoever tabs out of the page, or leaves a field, wants to be where they are.
  document.addEventListener('focusout', () =>
    setTimeout(() => {
      if (isFocusLost() && place && canTakeFocus(place.element)) place = undefined
    }),
  )

  const recover = () => {
    timer = undefined
    if (!place || !isKeyboardUsed || !isFocusLost()) return
    const { element } = place
    if (!element.isConnected || !element.matches(':disabled'))
      findFocusNear(place)?.focus({ preventScroll: true })
  }
  new MutationObserver(() => {
    if (place && isKeyboardUsed && isFocusLost()) timer ??= setTimeout(recover, GRACE_MS)
  }).observe(document, {
    subtree: true,
    childList: true,
    attributes: true,
    attributeFilter: ['disabled', 'hidden'],
  })
}

const isFocusLost = () => document.activeElement === document.body || document.activeElement === null
