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

/** A pasted table keeps lines of its own: with the words beside it, a last "10" and "5 mg" would read "105 mg". */
export function flattenPasted(html: string, { state }: EditorView): string {
  const text = flattenHtml(asFormatted({ html, text: plainText }))
  if (!/<table[\s>]/i.test(html)) return text
  const { $from, $to } = state.selection
  return `${isWritten($from.nodeBefore) ? '<p></p>' : ''}${text}${isWritten($to.nodeAfter) ? '<p></p>' : ''}`
}

const isWritten = (node: Node | null) => node !== null && node.type.name !== 'hardBreak'
