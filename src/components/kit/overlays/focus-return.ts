const REMEMBERED = 32

/** What had the focus or was pressed, the latest first. Items of closed menus stay in it, and lead to their button. */
const trail: WeakRef<HTMLElement>[] = []

function remember({ type, target }: Event) {
  if (!(target instanceof HTMLElement)) return
  const element = type === 'focusin' ? target : target.closest<HTMLElement>('button, a')
  if (!element || trail[0]?.deref() === element) return
  trail.unshift(new WeakRef(element))
  trail.length = Math.min(trail.length, REMEMBERED)
}

// Some browsers don't focus a button that is clicked.
for (const type of ['focusin', 'pointerdown']) document.addEventListener(type, remember, { capture: true })

const canTakeFocus = (element: HTMLElement) =>
  element.isConnected && element.checkVisibility() && !element.matches(':disabled, [inert] *')

/** Call when a layer opens; what it returns gives the focus back, and says whether something could take it. */
export function rememberFocus() {
  const before = [...trail]
  return () => {
    const element = before.map((reference) => reference.deref()).find((one) => one && canTakeFocus(one))
    element?.focus()
    return element !== undefined
  }
}

/** A control that is disabled while its action runs would drop the focus; its dialog holds it meanwhile. */
export function holdFocus(overlay: HTMLElement) {
  let waiting: HTMLElement | undefined
  const observer = new MutationObserver(() => {
    const box = overlay.querySelector<HTMLElement>('[role=dialog]')
    const focused = document.activeElement
    if (focused instanceof HTMLElement && box?.contains(focused) && focused.matches(':disabled')) {
      waiting = focused
      box.focus()
    } else if (waiting && focused === box && canTakeFocus(waiting)) {
      waiting.focus()
      waiting = undefined
    }
  })
  observer.observe(overlay, { subtree: true, attributes: true, attributeFilter: ['disabled'] })
  return () => observer.disconnect()
}
