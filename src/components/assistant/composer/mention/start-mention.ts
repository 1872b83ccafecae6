import type { Editor } from '@tiptap/react'

/** Does what typing an "@" at the end would do. An "@" right after a letter belongs to an address. */
export function startMention(editor: Editor) {
  const { doc } = editor.state
  const isAfterWord = /\S$/.test(doc.textBetween(0, doc.content.size, '\n', '\n'))
  editor
    .chain()
    .focus('end')
    .command(({ tr }) => Boolean(tr.insertText(isAfterWord ? ' @' : '@')))
    .run()
}
