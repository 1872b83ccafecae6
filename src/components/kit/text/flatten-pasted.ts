import type { Node } from '@tiptap/pm/model'
import type { EditorProps, EditorView } from '@tiptap/pm/view'
import { asFormatted, copiedText } from '@/utils/copied-text'
import { flattenHtml } from '@/utils/flatten-html'

/** The editor hands on only the HTML of what is pasted or dropped. */
let plainText = ''
const remember = (data: DataTransfer | null) => {
  plainText = copiedText(data).text
}

/** To be given to each editor that flattens what is pasted. */
export const pasteEvents: EditorProps['handleDOMEvents'] = {
  paste: (_view, { clipboardData }) => remember(clipboardData),
  drop: (_view, { dataTransfer }) => remember(dataTransfer),
}

/**
 * Pasted tables and lists keep lines of their own: with the words beside it, a last "10" and "5 mg" would read "105 mg",
 * and an item lose its number.
 */
export function flattenPasted(html: string, { state }: EditorView): string {
  const text = flattenHtml(asFormatted({ html, text: plainText }))
  if (!/<(?:li|table)[\s>]/i.test(html)) return text
  const { $from, $to } = state.selection
  // Whole lines that were copied in an editor say so, and the empty one would stay between them.
  const lines = text.replace(/ data-pm-slice="[^"]*"/, '')
  return `${isWritten($from.nodeBefore) ? '<p></p>' : ''}${lines}${isWritten($to.nodeAfter) ? '<p></p>' : ''}`
}

const isWritten = (node: Node | null) => node !== null && node.type.name !== 'hardBreak'
