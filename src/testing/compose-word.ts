import type { CDPSession } from '@vitest/browser-playwright'
import { cdp } from 'vitest/browser'

/** As the keyboards of phones do, and those for Japanese and Chinese: each letter replaces the whole word. */
export async function composeWord(...forms: string[]) {
  const browser: CDPSession = cdp()
  for (const text of forms) {
    await browser.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    })
  }
  await browser.send('Input.insertText', { text: forms.at(-1) ?? '' })
}
