/*
 * Makes the popup's buttons, which all but the way back from ending hand their action and
 * themselves to the one `press` callback. What a press does is decided there.
 */
import { copy } from '../shared/copy'
import { element } from '../shared/element'
import { icon } from './icons'
import type { PopupAction } from './popup-content'

export type Press = (action: PopupAction, button: HTMLButtonElement) => void

export function actionButton(look: 'primary' | 'secondary' | 'link', action: PopupAction, press: Press) {
  const button = element(
    'button',
    { type: 'button', class: look },
    action.icon && icon(action.icon),
    action.label,
  )
  // `detail` counts the clicks: 1, then 2 for the second of a double click, and 0 from the
  // keyboard. With `ignoresEnter` a double click thus presses once.
  button.addEventListener('click', ({ detail: clicks }) => {
    if (!action.ignoresEnter || clicks < 2) press(action, button)
  })
  if (action.ignoresEnter) {
    // Stopping the keydown keeps Enter from becoming a click; a space still presses the button.
    button.addEventListener('keydown', (event) => {
      if (event.key === 'Enter') event.preventDefault()
    })
  }
  return button
}

export const helpLine = (help: PopupAction, press: Press) =>
  element(
    'p',
    { class: 'help' },
    copy('micSetup.permission.needHelp'),
    ' ',
    actionButton('link', help, press),
  )

/**
 * Ending takes a click or a space, so an Enter that is held down or pressed again does not confirm
 * it.
 */
const CONFIRM_END: PopupAction = {
  label: copy('notch.endConfirm.confirm'),
  pendingLabel: copy('browserExtension.popup.ending'),
  request: { type: 'end-session' },
  ignoresEnter: true,
}

/** Stands in place of the buttons; the focus rests on the way back. */
export function endConfirmation(press: Press, onCancel: () => void): HTMLElement {
  const cancel = element('button', { type: 'button', class: 'secondary' }, copy('notch.endConfirm.cancel'))
  cancel.addEventListener('click', onCancel)
  return element(
    'div',
    { class: 'buttons', role: 'group', 'aria-labelledby': 'popup-question' },
    element('h2', { id: 'popup-question' }, copy('notch.endConfirm.title')),
    element('p', { class: 'body' }, copy('notch.endConfirm.subtitle')),
    actionButton('primary', CONFIRM_END, press),
    cancel,
  )
}
