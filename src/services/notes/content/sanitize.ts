import DOMPurify from 'dompurify'
import { parseHtml } from './html'

/** The HTML that a note may hold. Every piece of it comes through here before a page or the clipboard gets it. */

const NOTE_ALLOWED_TAGS = 'a br code em h1 h2 h3 li mark ol p s span strong sub sup u ul'.split(' ')
const NOTE_ALLOWED_ATTRIBUTES = ['class', 'href', 'rel', 'target']
/** Programs that a note is pasted into know nothing of our classes. */
const NOTE_COPY_ATTRIBUTES = [...NOTE_ALLOWED_ATTRIBUTES, 'style', 'data-color']

const NOTE_HIGHLIGHT_COLOR = '#f4e494'

const words = (text: string) => new Set(text.split(' '))

const CELLS = words('td th')
const LINES = words(
  'address article aside blockquote caption dd div dt figcaption footer h4 h5 h6 header main nav pre section tr',
)
/** What comes after them begins a line of its own anyway. */
const ENDS_LINE = new Set([...LINES, ...words('br dl figure h1 h2 h3 li ol p table tbody tfoot thead ul')])

/** Of its own: the rule below is for notes alone. */
const purifier = DOMPurify()

// An element that is left out leaves its text behind. That must not run into the text beside it: "BP120".
if (purifier.isSupported) {
  purifier.addHook('uponSanitizeElement', (node, { tagName }) => {
    if (!(node instanceof Element)) return
    if (CELLS.has(tagName)) node.append(' ')
    else if (LINES.has(tagName) && !ENDS_LINE.has(node.lastElementChild?.localName ?? '')) {
      node.append(document.createElement('br'))
    }
  })
}

const sanitize = (html: string, attributes: string[]) =>
  purifier.sanitize(html, {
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
