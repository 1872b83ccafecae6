import { generateHTML, generateJSON } from '@tiptap/react'
import { flattenHtml } from '@/utils/markup/flatten-html'
import { richTextExtensions } from './rich-text-extensions'

/**
 * The HTML as the editor shows it: loose text gets a paragraph, and so on. Whoever counts blocks in a stored text
 * and on the screen has to count in this.
 */
export const richTextAsShown = (html: string): string =>
  generateHTML(generateJSON(flattenHtml(html), richTextExtensions), richTextExtensions)
