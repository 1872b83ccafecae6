import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import Markdown, { type Options } from 'react-markdown'
import { parseHtml } from '@/utils/markup/parse-html'

/**
 * A text as plain HTML for other programs. Drawn with the renderer that the page has already, since the one for servers
 * would be loaded for this alone. Only for event handlers.
 */
export function markdownToHtml(text: string, options: Options): string {
  const host = parseHtml('')
  const root = createRoot(host)
  flushSync(() => root.render(<Markdown {...options}>{text}</Markdown>))
  const html = host.innerHTML
  root.unmount()
  return html
}
