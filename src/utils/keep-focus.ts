import { canTakeFocus, findFocusNear, placeOf, type FocusPlace } from './focus-place'

/** The time in which a screen may place the focus itself. */
const GRACE_MS = 100

/**
 * For people who use the keyboard: when what has the focus leaves the page, the focus goes to what is nearest. When
 * it was only switched off, as a button is while it works, the focus returns to it afterwards. On a new page, where
 * nothing else has it, the focus goes to what scrolls: Page Down, Space and the arrows move only that.
 */
export function keepFocus() {
  let place: FocusPlace | undefined
  let isKeyboardUsed = false
  let wasFocused = false
  let timer: ReturnType<typeof setTimeout> | undefined

  document.addEventListener('pointerdown', () => (isKeyboardUsed = false), { capture: true })
  document.addEventListener('keydown', () => (isKeyboardUsed = true), { capture: true })
  document.addEventListener('focusin', ({ target }) => {
    if (!(target instanceof HTMLElement)) return
    place = placeOf(target)
    wasFocused = true
  })
  // Whoever tabs out of the page, or leaves a field, wants to be where they are.
  document.addEventListener('focusout', () =>
    setTimeout(() => {
      if (isFocusLost() && place && canTakeFocus(place.element)) place = undefined
    }),
  )

  const isNewPage = () =>
    !wasFocused || place?.ancestors.some((outer) => outer.matches('main') && !outer.isConnected) === true

  const recover = () => {
    timer = undefined
    if (!isFocusLost()) return
    if (!place || !isKeyboardUsed) {
      if (isNewPage()) document.querySelector<HTMLElement>('main[tabindex]')?.focus({ preventScroll: true })
      return
    }
    const { element } = place
    if (!element.isConnected || !element.matches(':disabled'))
      findFocusNear(place)?.focus({ preventScroll: true })
  }
  new MutationObserver(() => {
    if (isFocusLost() && ((place && isKeyboardUsed) || isNewPage())) timer ??= setTimeout(recover, GRACE_MS)
  }).observe(document, {
    subtree: true,
    childList: true,
    attributes: true,
    attributeFilter: ['disabled', 'hidden'],
  })
}

const isFocusLost = () => document.activeElement === document.body || document.activeElement === null
