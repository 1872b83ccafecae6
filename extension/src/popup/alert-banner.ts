/*
 * Joins an alert's look and its words into the popup's banner; the role `alert` has screen readers
 * announce an urgent one at once, while `status` waits for a pause.
 */
import { alertCopy, isUrgentAlert } from '../shared/alert-copy'
import { element } from '../shared/element'
import type { PopupAlert } from '../shared/messages'
import { alertLook } from './alert-look'
import { icon } from './icons'

export function alertBanner(alert: PopupAlert): HTMLElement {
  const { tone, icon: drawing } = alertLook(alert)
  const { title, body } = alertCopy(alert)
  return element(
    'div',
    { class: `banner ${tone}`, role: isUrgentAlert(alert) ? 'alert' : 'status' },
    icon(drawing),
    element('div', {}, element('strong', {}, title), body && element('p', {}, body)),
  )
}
