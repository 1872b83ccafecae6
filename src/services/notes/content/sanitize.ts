import DOMPurify from 'dompurify'
import { dropFetchingStyles } from '@/utils/drawing/fetching-styles'
import { flattenHtml } from '@/utils/markup/flatten-html'
import { parseHtml } from '@/utils/markup/parse-html'

/** The HTML that a note may hold. Every piece of it comes through here before a page or the clipboard gets it. */

const NOTE_ALLOWED_TAGS = 'a br code em h1 h2 h3 li mark ol p s span strong sub sup u ul'.split(' ')
/** A list that goes on from another one has a start. */
const NOTE_ALLOWED_ATTRIBUTES = ['class', 'href', 'rel', 'start', 'target']
/** Programs that a note is pasted into know nothing of our classes. */
const NOTE_COPY_ATTRIBUTES = [...NOTE_ALLOWED_ATTRIBUTES, 'style', 'data-color']

const NOTE_HIGHLIGHT_COLOR = '#f4e494'

/** Of its own: the rule below is for notes alone. */
const purifier = DOMPurify()

if (purifier.isSupported) {
  purifier.addHook('afterSanitizeAttributes', (node) => {
    if (node.localName !== 'a' || !node.hasAttribute('href')) return
    node.setAttribute('target', '_blank')
    node.setAttribute('rel', 'noopener noreferrer')
  })
}

const sanitize = (html: string, attributes: string[]) =>
  purifier.sanitize(flattenHtml(html), {
    ALLOWED_TAGS: NOTE_ALLOWED_TAGS,
    ALLOWED_ATTR: attributes,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })

export const sanitizeNoteHtml = (html: string) => sanitize(html, NOTE_ALLOWED_ATTRIBUTES)

/** The program that a copy is pasted into would fetch what its styles name. */
export function sanitizeNoteHtmlForCopy(html: string): string {
  const body = parseHtml(sanitize(html, NOTE_COPY_ATTRIBUTES))
  for (const element of body.querySelectorAll<HTMLElement>('[style]')) {
    dropFetchingStyles(element.style)
    // As this browser has understood it: another program might read more into the text.
    element.setAttribute('style', element.style.cssText)
  }
  return colorizeMarksForCopy(body.innerHTML)
}

/** Other programs show a highlight only by its own background. */
export function colorizeMarksForCopy(html: string): string {
  const body = parseHtml(html)
  for (const mark of body.querySelectorAll('mark')) {
    const style = mark.getAttribute('style')?.trim()
    if (style && /background(-color)?\s*:/i.test(style)) continue
    const { color: chosen = '' } = mark.dataset
    const color = `background-color: ${CSS.supports('color', chosen) ? chosen : NOTE_HIGHLIGHT_COLOR}`
    mark.setAttribute('style', style ? `${style}; ${color}` : color)
  }
  return body.innerHTML
}
