import { icon } from '../popup/icons'
import { copy } from '../shared/copy'
import { element } from '../shared/element'
import type { CallCardState } from '../shared/messages'
import { pinCallout } from '../shared/pin-callout'
import { shortcutHint } from '../shared/shortcut-hint'
import { CALL_CARD_STYLES } from './call-card-styles'
import { markSvg } from './mark'

/** Keys and clicks in the card must not reach the page, where a space may mute and a double click fill the screen. */
const KEPT_FROM_PAGE = ['keydown', 'keyup', 'pointerdown', 'mousedown', 'click', 'dblclick']

/** The card in an element that the page's styles and scripts do not reach into. */
export function drawCard({ pinned, shortcut }: CallCardState, onClose: () => void): HTMLElement {
  const title = copy('browserExtension.popup.telehealthTitle')
  const card = element(
    'div',
    { class: 'card', role: 'status', 'aria-label': title },
    element(
      'div',
      { class: 'lead' },
      element('div', { class: 'tile' }, markSvg()),
      element(
        'div',
        {},
        element('p', { class: 'title' }, title),
        element('p', { class: 'body' }, icon('arrow-up-right'), copy('browserExtension.card.body')),
      ),
    ),
    pinned === false && pinCallout(),
    shortcut !== null && shortcutHint(shortcut),
    closeButton(onClose),
  )
  for (const type of KEPT_FROM_PAGE) card.addEventListener(type, (event) => event.stopPropagation())

  const host = document.createElement('halvend-call-card')
  const root = host.attachShadow({ mode: 'closed' })
  // A page's content policy may forbid style elements, but not these.
  const styles = new CSSStyleSheet()
  styles.replaceSync(CALL_CARD_STYLES)
  root.adoptedStyleSheets = [styles]
  root.append(card)
  return host
}

function closeButton(onClose: () => void): HTMLElement {
  const label = copy('browserExtension.card.dismiss')
  const button = element('button', { type: 'button', class: 'close', 'aria-label': label }, icon('x'))
  button.addEventListener('click', onClose)
  // A page that takes these keys for itself, before they arrive here, would keep the button from being pressed.
  button.addEventListener('keydown', (event) => {
    if (event.key !== 'Enter' && event.key !== ' ') return
    // With the button gone, the rest of the key press would go to the page, and a space scroll it.
    event.preventDefault()
    onClose()
  })
  return button
}
