import { canTakeFocus, findFocusNear, placeOf, type FocusPlace } from './focus-place'

/** The time in which a screen may place the focus itself. */
const GRACE_MS = 100
/** Whoever types goes on for so long after the field is gone. A button that got the focus would take the next blank for a press. */
const TYPES_ON_MS = 1_000

/**
 * For people who use the keyboard: when what has the focus leaves the page, the focus goes to what is nearest. When
 * it was only switched off, as a button is while it works, the focus returns to it afterwards. On a new page the focus
 * goes to what scrolls, for Page Down, Space and the arrows move only that: where nothing else has it, and for people who
 * use the pointer also from the link that led there.
 */
export function keepFocus() {
  let place: FocusPlace | undefined
  let isKeyboardUsed = false
  let typedAt = 0
  let wasFocused = false
  let address = location.href
  let timer: ReturnType<typeof setTimeout> | undefined

  document.addEventListener('pointerdown', () => (isKeyboardUsed = false), { capture: true })
  document.addEventListener(
    'keydown',
    ({ key }) => {
      isKeyboardUsed = true
      typedAt = key.length === 1 ? Date.now() : 0
    },
    { capture: true },
  )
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
    const typesOnMs = typedAt + TYPES_ON_MS - Date.now()
    const isTyping = typesOnMs > 0 && place?.element.matches('textarea, input, [contenteditable="true"]')
    timer = isTyping ? setTimeout(recover, typesOnMs) : undefined
    if (isTyping) return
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
