import type { InstantSessionType } from '@/services/browser-extension/types'
import { element } from '../shared/element'
import { icon } from './icons'
import type { PopupMenu } from './popup-content'

const INSTANT_MENU_ID = 'popup-instant-menu'

/** A button that unfolds a menu below itself. The arrow keys walk through it; the signal ends its listeners. */
export function instantMenu(
  { label, icon: drawing, items }: PopupMenu,
  onPick: (visitType: InstantSessionType) => void,
  signal: AbortSignal,
): HTMLElement {
  const toggle = element(
    'button',
    { type: 'button', class: 'secondary', 'aria-haspopup': 'menu', 'aria-controls': INSTANT_MENU_ID },
    icon(drawing),
    label,
  )
  const choices = items.map(({ label: name, icon: picture, visitType }) => {
    const item = element('button', { type: 'button', role: 'menuitem', tabindex: '-1' }, icon(picture), name)
    item.addEventListener('click', () => onPick(visitType))
    return item
  })
  const list = element('div', { id: INSTANT_MENU_ID, role: 'menu', 'aria-label': label }, ...choices)
  const panel = element('div', { class: 'menu-panel' }, list)
  const menu = element('div', { class: 'menu' }, toggle, panel)

  unfold({ menu, toggle, panel, choices }, signal)
  return menu
}

interface MenuParts {
  menu: HTMLElement
  toggle: HTMLElement
  panel: HTMLElement
  choices: HTMLElement[]
}

function unfold({ menu, toggle, panel, choices }: MenuParts, signal: AbortSignal) {
  const setOpen = (isOpen: boolean) => {
    panel.inert = !isOpen
    toggle.setAttribute('aria-expanded', String(isOpen))
  }
  const openAt = (place: number) => {
    setOpen(true)
    choices.at(place)?.focus()
  }
  setOpen(false)

  toggle.addEventListener('click', () => (panel.inert ? openAt(0) : setOpen(false)))
  toggle.addEventListener('keydown', (event) => {
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return
    event.preventDefault()
    openAt(event.key === 'ArrowDown' ? 0 : -1)
  })
  panel.addEventListener('keydown', (event) => {
    const { key } = event
    const focused = choices.findIndex((choice) => choice === document.activeElement)
    const place = placeAfter(key, focused, choices.length)
    if (place !== null) choices[place]?.focus()
    else if (key === 'Escape') toggle.focus()
    if (key === 'Escape' || key === 'Tab') setOpen(false)
    // Tab goes on its own way.
    if (place !== null || key === 'Escape') event.preventDefault()
  })
  const closeOutside = ({ target }: PointerEvent) => {
    if (target instanceof Node && !menu.contains(target)) setOpen(false)
  }
  document.addEventListener('pointerdown', closeOutside, { signal })
}

/** Null for a key that does not move through the menu. */
function placeAfter(key: string, place: number, count: number): number | null {
  switch (key) {
    case 'ArrowDown':
      return (place + 1) % count
    case 'ArrowUp':
      return (place - 1 + count) % count
    case 'Home':
      return 0
    case 'End':
      return count - 1
    default:
      return null
  }
}
