import { expect, test } from 'vitest'
import { copy, lookupCopy } from './copy'
import { COPY_KEYS } from './copy-keys'

test('every key that the extension uses names a text of the web application', () => {
  expect(COPY_KEYS.filter((key) => lookupCopy(key) === null)).toEqual([])
})

test.each(['browserExtension.popup', 'browserExtension.popup.missing', 'constructor.name', ''])(
  'no text under "%s"',
  (key) => expect(lookupCopy(key)).toBeNull(),
)

test.each([
  { values: { shortcut: '⌥⇧C' }, text: 'Or press ⌥⇧C on this tab.' },
  { values: undefined, text: 'Or press {shortcut} on this tab.' },
  { values: { shortcut: '{shortcut} $&' }, text: 'Or press {shortcut} $& on this tab.' },
])('a placeholder is filled once, or left: $text', ({ values, text }) => {
  expect(copy('browserExtension.popup.autoOpened.shortcut', values)).toBe(text)
})
