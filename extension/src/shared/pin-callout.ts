import { icon } from '../popup/icons'
import { copy } from './copy'
import { element } from './element'

export function pinCallout(): HTMLElement {
  return element(
    'div',
    { class: 'pin-callout', role: 'status' },
    icon('extensions'),
    element(
      'div',
      {},
      element('strong', {}, copy('browserExtension.welcome.pin.title')),
      element('p', {}, copy('browserExtension.welcome.pin.description')),
    ),
  )
}
