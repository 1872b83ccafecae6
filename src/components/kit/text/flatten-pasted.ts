import type { Node } from '@tiptap/pm/model'
import type { EditorProps, EditorView } from '@tiptap/pm/view'
import { asFormatted, copiedText } from '@/utils/markup/copied-text'
import { flattenHtml } from '@/utils/markup/flatten-html'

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

/** An editor says from which list it has copied a word: pasted apart, "Asthma" of 1999 would begin that list, with 1998. */
const COPIED_FROM = / data-pm-slice="[^"]*"/

/**
 * Pasted tables and lists keep lines of their own: with the words beside it, a last "10" and "5 mg" would read "105 mg",
 * and an item lose its number.
 */
export function flattenPasted(html: string, { state }: EditorView): string {
  const text = flattenHtml(asFormatted({ html, text: plainText })).replace(COPIED_FROM, '')
  if (!/<(?:li|table)[\s>]/i.test(html)) return text
  const { $from, $to } = state.selection
  return `${isWritten($from.nodeBefore) ? '<p></p>' : ''}${text}${isWritten($to.nodeAfter) ? '<p></p>' : ''}`
}

const isWritten = (node: Node | null) => node !== null && node.type.name !== 'hardBreak'
