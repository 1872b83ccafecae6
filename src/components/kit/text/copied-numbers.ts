import { Slice, type Fragment, type ResolvedPos } from '@tiptap/pm/model'
import type { EditorProps } from '@tiptap/pm/view'

/** Lists that are copied from their middle go on with their number: "1999. Asthma" would else be pasted as "1998. Asthma". */
export const copyNumbers: EditorProps['transformCopied'] = ({ content, openStart, openEnd }, { state }) =>
  new Slice(withNumbers(content, state.selection.$from), openStart, openEnd)

function withNumbers(content: Fragment, $from: ResolvedPos, depth = 1): Fragment {
  const { firstChild } = content
  if (!firstChild || depth > $from.depth) return content
  const { type, attrs, marks } = firstChild
  const start = type.name === 'orderedList' ? { start: attrs.start + $from.index(depth) } : {}
  const inner = withNumbers(firstChild.content, $from, depth + 1)
  return content.replaceChild(0, type.create({ ...attrs, ...start }, inner, marks))
}
