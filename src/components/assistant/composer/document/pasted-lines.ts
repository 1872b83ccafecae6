import { Fragment, Slice, type Node, type Schema } from '@tiptap/pm/model'
import type { EditorProps } from '@tiptap/pm/view'
import { textToComposerDoc } from './composer-document'

/** What is pasted or dropped keeps its lines, though a message is one paragraph. */
export const pastedAsLines = {
  clipboardTextParser: (text, _context, _isPlain, { state }) => {
    const document = textToComposerDoc(text)
    return document ? toSlice(state.schema.nodeFromJSON(document).firstChild?.content) : Slice.empty
  },
  transformPasted: ({ content }, { state }) => toSlice(joinParagraphs(content, state.schema)),
} satisfies EditorProps

const toSlice = (inline: Fragment = Fragment.empty) => new Slice(inline, 0, 0)

function joinParagraphs(content: Fragment, { nodes }: Schema): Fragment {
  const inline: Node[] = []
  content.forEach((node) => {
    if (node.isInline) inline.push(node)
    else {
      const lineBreak = inline.length > 0 && nodes.hardBreak?.create()
      if (lineBreak) inline.push(lineBreak)
      inline.push(...node.content.content)
    }
  })
  return Fragment.fromArray(inline)
}
