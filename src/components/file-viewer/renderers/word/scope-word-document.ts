import DOMPurify from 'dompurify'
import { dropFetchingStyles, FETCHING_STYLE } from '@/utils/drawing/fetching-styles'

/**
 * Word files come from outside. What is made of one may change nothing but its own pages, load nothing from
 * elsewhere, run nothing, and lead only to web pages and mail addresses.
 */

const SAFE_LINK = /^(https?|mailto):/i
const purifier = DOMPurify()

if (purifier.isSupported) {
  purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
    const { attrName, attrValue } = attribute
    if (attrName.endsWith('href')) attribute.keepAttr = element.localName === 'a' && SAFE_LINK.test(attrValue)
    if (attrName === 'src') attribute.keepAttr = attrValue.startsWith('data:')
  })
  purifier.addHook('afterSanitizeAttributes', (element) => {
    if (!element.hasAttribute('href')) return
    element.setAttribute('target', '_blank')
    element.setAttribute('rel', 'noopener noreferrer')
  })
}

interface WordDocument {
  body: HTMLElement
  styles: HTMLElement
  /** The class of the element that will hold the body. */
  scope: string
}

/** Cleans the body in place and gives the text of its style sheets. */
export function scopeWordDocument({ body, styles, scope }: WordDocument): string {
  purifier.sanitize(body, {
    IN_PLACE: true,
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'audio', 'video'],
    FORBID_ATTR: ['id', 'name', 'srcset', 'poster', 'background'],
  })
  for (const element of [body, ...body.querySelectorAll<HTMLElement>('[style]')]) cleanStyle(element.style)
  return [...styles.querySelectorAll('style')]
    .map(({ textContent }) => scopeStyleSheet(textContent, scope))
    .join('\n')
}

function scopeStyleSheet(text: string, scope: string): string {
  // Read by the browser, whatever a text in the file tried to add comes out as a rule of its own.
  const sheet = new CSSStyleSheet()
  sheet.replaceSync(text)
  const fonts: string[] = []
  const rules: string[] = []
  for (const rule of sheet.cssRules) {
    if (rule instanceof CSSFontFaceRule && !FETCHING_STYLE.test(rule.cssText)) fonts.push(rule.cssText)
    if (!(rule instanceof CSSStyleRule)) continue
    cleanStyle(rule.style)
    rules.push(rule.cssText.replace(/^:root\b/, '&'))
  }
  return `${fonts.join('\n')}\n.${scope} {\n${rules.join('\n')}\n}`
}

function cleanStyle(style: CSSStyleDeclaration) {
  dropFetchingStyles(style)
  // Stands in for fonts that this device lacks.
  if (style.fontFamily) style.fontFamily += ', var(--font-text)'
}
