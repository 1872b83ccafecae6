/** As far as a hand trembles. */
const STILL_PX = 5

const BUTTONS =
  'a, button, label, summary, input:is([type=checkbox], [type=radio]), [role=option], [role^=menuitem]'

interface Press {
  button: HTMLElement
  x: number
  y: number
  box: DOMRect
}

/** With a key held, a press opens links elsewhere or chooses text: the browser knows better. */
function pressOf(event: PointerEvent): Press | undefined {
  const { target, isPrimary, button: key, clientX: x, clientY: y } = event
  const isPlain = isPrimary && key === 0 && !event.ctrlKey && !event.metaKey && !event.shiftKey
  const button = isPlain && target instanceof Element && target.closest<HTMLElement>(BUTTONS)
  return button ? { button, x, y, box: button.getBoundingClientRect() } : undefined
}

function hasMovedAway({ button, x, y, box }: Press) {
  const { left, right, top, bottom } = button.getBoundingClientRect()
  const isBelow = left <= x && x <= right && top <= y && y <= bottom
  return !isBelow && (left !== box.left || top !== box.top)
}

/** The second press of a double click has its own rule. A dialog or a menu keeps the pointer from what it covers. */
const isMeant = ({ button }: Press, { detail }: MouseEvent) =>
  detail === 1 &&
  button.checkVisibility() &&
  !button.matches(':disabled') &&
  getComputedStyle(button).pointerEvents !== 'none'

/** Not `click()`, which counts as a press of the keyboard. */
const clickAs = (event: MouseEvent, button: HTMLElement) =>
  void button.dispatchEvent(new MouseEvent('click', event))

/**
 * A hand holds a button for a tenth of a second. What comes or goes meanwhile, as the message below the field that was
 * just left, may take it from under the pointer, and the browser gives the click to whatever lies there then. Where the
 * button's own icon has changed, Chromium gives none at all. The click belongs to what was pressed, unless the hand has
 * moved or scrolled.
 */
export function clickMovedButtons() {
  let press: Press | undefined
  const listen = <Type extends keyof WindowEventMap>(
    type: Type,
    act: (event: WindowEventMap[Type]) => void,
  ) => window.addEventListener(type, act, { capture: true, passive: type === 'wheel' })

  listen('pointerdown', (event) => (press = pressOf(event)))
  listen('wheel', () => (press = undefined))
  // Also one that comes back: whoever changes their mind moves away first.
  listen('pointermove', ({ clientX, clientY }) => {
    if (press && Math.hypot(clientX - press.x, clientY - press.y) > STILL_PX) press = undefined
  })
  listen('mouseup', (event) => {
    const released = press
    // The browser's click comes at once, or never.
    setTimeout(() => {
      if (!released || released !== press) return
      press = undefined
      if (isMeant(released, event)) clickAs(event, released.button)
    })
  })
  listen('click', (event) => {
    if (!press || event.detail === 0) return // also one of the keyboard, or of our own code
    const { button } = press
    const isLost = !event.composedPath().includes(button) && hasMovedAway(press) && isMeant(press, event)
    press = undefined
    if (!isLost) return
    event.preventDefault()
    event.stopImmediatePropagation()
    clickAs(event, button)
  })
}
