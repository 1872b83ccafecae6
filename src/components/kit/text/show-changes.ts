import { createDocument, type Editor } from '@tiptap/react'
import type { Node } from '@tiptap/pm/model'
import type { Transaction } from '@tiptap/pm/state'
import { compareTokens } from '@/utils/diff-words'

/**
 * Shows a text that was changed elsewhere. Only the blocks that differ are written, so the cursor stays at its word, and
 * taking back one's own words brings back none of the others.
 */
export function showChanges(editor: Editor, html: string) {
  const { state, schema, view } = editor
  const next = createDocument(html, schema)
  if (!('type' in next)) return
  const { tr } = state
  replaceBlocks(tr, state.doc, next, 0)
  view.dispatch(tr.setMeta('addToHistory', false).setMeta('preventUpdate', true))
}

function replaceBlocks(tr: Transaction, old: Node, next: Node, start: number) {
  const written = new Map([...old.children, ...next.children].map((block) => [writtenAs(block), block]))
  let at = start
  /** Old blocks that nothing has taken the place of yet. */
  let gone: Node[] = []
  function deleteGone() {
    const size = gone.reduce((sum, { nodeSize }) => sum + nodeSize, 0)
    if (size > 0) tr.delete(at, at + size)
    gone = []
  }
  for (const { type, text } of compareTokens(old.children.map(writtenAs), next.children.map(writtenAs))) {
    const block = written.get(text)
    if (!block) continue
    if (type === 'deleted') {
      gone.push(block)
      continue
    }
    if (type === 'same') deleteGone()
    else {
      const before = gone.shift()
      const isSameList = before && isList(before) && before.hasMarkup(block.type, block.attrs)
      if (isSameList) replaceBlocks(tr, before, block, at + 1)
      else tr.replaceWith(at, at + (before?.nodeSize ?? 0), block)
    }
    at += block.nodeSize
  }
  deleteGone()
}

const writtenAs = (block: Node) => JSON.stringify(block.toJSON())
const isList = ({ type }: Node) => type.spec.group?.includes('list') ?? false
