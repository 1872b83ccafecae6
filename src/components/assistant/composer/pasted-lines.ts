import { Fragment, Slice, type Node, type Schema } from '@tiptap/pm/model'
import type { EditorProps } from '@tiptap/pm/view'
import { flattenPasted, pasteEvents } from '@/components/kit/text/flatten-pasted'
import { hasMention, MENTION, textToComposerDoc } from '@/services/assistant'
import { withSignsForLooks } from '@/utils/markup/html-lines'
import { writeListSigns } from '@/utils/markup/list-signs'
import { parseHtml } from '@/utils/markup/parse-html'

/** What is pasted or dropped keeps its lines, though a message is one paragraph, and names nobody a second time. */
export const pastedAsLines = (canMention: boolean) =>
  ({
    handleDOMEvents: pasteEvents,
    transformPastedHTML: (html, view) => {
      const text = parseHtml(withSignsForLooks(flattenPasted(html, view)))
      writeListSigns(text)
      return text.innerHTML
    },
    clipboardTextParser: (text, _context, _isPlain, { state }) => {
      const document = textToComposerDoc(text)
      return document ? toSlice(state.schema.nodeFromJSON(document).firstChild?.content) : Slice.empty
    },
    transformPasted: ({ content }, { state: { doc, schema } }) => {
      const nodes = joinParagraphs(content, schema)
      const mention = canMention && !hasMention(doc.toJSON()) && nodes.find(isMention)
      return toSlice(nodes.map((node) => (isMention(node) && node !== mention ? nameOf(node, schema) : node)))
    },
  }) satisfies EditorProps

const toSlice = (inline: Fragment | Node[] = []) => new Slice(Fragment.from(inline), 0, 0)

const isMention = ({ type }: Node) => type.name === MENTION
const nameOf = ({ attrs }: Node, schema: Schema) => schema.text(`@${attrs.label}`)

function joinParagraphs(content: Fragment, { nodes }: Schema): Node[] {
  const inline: Node[] = []
  content.forEach((node, _offset, index) => {
    if (node.isInline) inline.push(node)
    else {
      const lineBreak = index > 0 && nodes.hardBreak?.create()
      if (lineBreak) inline.push(lineBreak)
      inline.push(...node.content.content)
    }
  })
  return inline
}
