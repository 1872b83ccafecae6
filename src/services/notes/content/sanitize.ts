import DOMPurify from 'dompurify'
import { flattenHtml } from '@/utils/flatten-html'
import { parseHtml } from '@/utils/parse-html'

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

export const sanitizeNoteHtmlForCopy = (html: string) =>
  colorizeMarksForCopy(sanitize(html, NOTE_COPY_ATTRIBUTES))

/** Other programs show a highlight only by its own background. */
export function colorizeMarksForCopy(html: string): string {
  const body = parseHtml(html)
  for (const mark of body.querySelectorAll('mark')) {
    const style = mark.getAttribute('style')?.trim()
    if (style && /background(-color)?\s*:/i.test(style)) continue
    const color = `background-color: ${mark.dataset.color ?? NOTE_HIGHLIGHT_COLOR}`
    mark.setAttribute('style', style ? `${style}; ${color}` : color)
  }
  return body.innerHTML
}
