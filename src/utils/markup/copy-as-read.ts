import type { ClipboardEvent } from 'react'
import { htmlForOthers } from './html-for-others'
import { linesOfHtml } from './html-lines'
import { selectedHtml } from './selected-html'

/** For copies by hand of formatted text. Tells whether there was any. */
export function copyAsRead(event: ClipboardEvent): boolean {
  const html = selectedHtml()
  const text = linesOfHtml(html)
  if (!text) return false
  event.preventDefault()
  event.clipboardData.setData('text/html', htmlForOthers(html))
  event.clipboardData.setData('text/plain', text)
  return true
}
