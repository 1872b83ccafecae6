import { copy } from './copy'
import { element } from './element'

/** The line that names the toolbar button's shortcut, with each key drawn as one. */
export function shortcutHint(shortcut: string): HTMLElement {
  const [before = '', after = ''] = copy('browserExtension.popup.autoOpened.shortcut').split('{shortcut}')
  const keys = keysOf(shortcut).map((key) => element('kbd', {}, key))
  return element('p', { class: 'shortcut' }, before, ...keys, after)
}

/** Browsers write "Alt+Shift+C", or a sign for each key: "⌥⇧C". */
const keysOf = (shortcut: string) => (shortcut.includes('+') ? shortcut.split('+') : Array.from(shortcut))
