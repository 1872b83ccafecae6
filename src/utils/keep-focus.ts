import { canTakeFocus, findFocusNear, placeOf, type FocusPlace } from './focus-place'

/** The time in which a screen may place the focus itself. */
const GRACE_MS = 100

/**
 * For people who use the keyboard: when what has the focus leaves the page, the focus goes to what is nearest. When
 * it was only switched off, as a button is while it works, the focus returns to it afterwards. On a new page the focus
 * goes to what scrolls, for Page Down, Space and the arrows move only that: where nothing else has it, and for people who
 * use the pointer also from the link that led there.
 */
export function keepFocus() {
  let place: FocusPlace | undefined
  let isKeyboardUsed = false
  let wasFocused = false
  let address = location.href
  let timer: ReturnType<typeof setTimeout> | undefined

  document.addEventListener('pointerdown', () => (isKeyboardUsed = false), { capture: true })
  document.addEventListener('keydown', () => (isKeyboardUsed = true), { capture: true })
  document.addEventListener('focusin', ({ target }) => {
    if (!(target instanceof HTMLElement)) return
    // The next loss has a time of its own.
    clearTimeout(timer)
    timer = undefined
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

  const isOnUsedLink = () =>
    !isKeyboardUsed &&
    address !== location.href &&
    document.activeElement?.matches('a[href]:not(main *, [role=dialog] *)') === true

  const recover = () => {
    timer = undefined
    const wasLinkUsed = isOnUsedLink()
    address = location.href
    if (!isFocusLost() && !wasLinkUsed) return
    if (!place || !isKeyboardUsed) {
      if (wasLinkUsed || isNewPage())
        document.querySelector<HTMLElement>('main[tabindex]')?.focus({ preventScroll: true })
      return
    }
    const { element } = place
    if (!element.isConnected || !element.matches(':disabled'))
      findFocusNear(place)?.focus({ preventScroll: true })
  }
  new MutationObserver(() => {
    if (isOnUsedLink() || (isFocusLost() && ((place && isKeyboardUsed) || isNewPage())))
      timer ??= setTimeout(recover, GRACE_MS)
  }).observe(document, {
    subtree: true,
    childList: true,
    attributes: true,
    attributeFilter: ['disabled', 'hidden'],
  })
}

const isFocusLost = () => document.activeElement === document.body || document.activeElement === null
