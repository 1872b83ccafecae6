import type { Node } from '@tiptap/pm/model'
import type { EditorView } from '@tiptap/pm/view'
import { flattenHtml } from '@/utils/flatten-html'

/** A pasted table keeps lines of its own: with the words beside it, a last "10" and "5 mg" would read "105 mg". */
export function flattenPasted(html: string, { state }: EditorView): string {
  const text = flattenHtml(html)
  if (!/<table[\s>]/i.test(html)) return text
  const { $from, $to } = state.selection
  return `${isWritten($from.nodeBefore) ? '<p></p>' : ''}${text}${isWritten($to.nodeAfter) ? '<p></p>' : ''}`
}

const isWritten = (node: Node | null) => node !== null && node.type.name !== 'hardBreak'
