import { canTakeFocus, findFocusNear, placeOf } from '@/utils/focus-and-presses/focus-place'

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

/** What closes by itself: a control in it leads further back, to the control of the page that opened it. */
const LAYER = '[role=dialog], [role=menu], [role=listbox]'

/** Call when a dialog opens; what it returns gives the focus back, and says whether something could take it. */
export function rememberFocus() {
  const before = trail.flatMap((reference) => reference.deref() ?? [])
  const inPage = before.findIndex((element) => !element.closest(LAYER))
  const opener = before[inPage]
  const place = opener && placeOf(opener)
  return () => {
    const next = before.slice(0, inPage).find(canTakeFocus) ?? (place && findFocusNear(place))
    next?.focus()
    return next !== undefined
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
