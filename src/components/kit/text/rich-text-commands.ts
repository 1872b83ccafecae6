/*
 * Describes the buttons of a formatting toolbar as data: each has a label, an icon, a test whether
 * its format applies at the selection, and an action that toggles it. The small factories build
 * the test and the action from the same name or level, so a button can't light up for one format
 * and switch another. The commands hold no editor; the caller passes it in.
 */
import type { Editor } from '@tiptap/react'
import { Icons } from '../foundations/icons'

/**
 * The name is that of the editor's mark, which may differ from the label: strikethrough toggles
 * the mark strike. Focus goes back to the text first, as a click on a button can take it away.
 */
const mark = (name: string) => ({
  isActive: (editor: Editor) => editor.isActive(name),
  run: (editor: Editor) => editor.chain().focus().toggleMark(name).run(),
})

const heading = (level: 1 | 2 | 3) => ({
  isActive: (editor: Editor) => editor.isActive('heading', { level }),
  run: (editor: Editor) => editor.chain().focus().toggleHeading({ level }).run(),
})

/**
 * Asks for the attribute without naming a node, so that it holds for paragraphs and headings
 * alike.
 */
const alignment = (textAlign: string) => ({
  isActive: (editor: Editor) => editor.isActive({ textAlign }),
  run: (editor: Editor) => editor.chain().focus().toggleTextAlign(textAlign).run(),
})

const bulletList = {
  isActive: (editor: Editor) => editor.isActive('bulletList'),
  run: (editor: Editor) => editor.chain().focus().toggleBulletList().run(),
}

const orderedList = {
  isActive: (editor: Editor) => editor.isActive('orderedList'),
  run: (editor: Editor) => editor.chain().focus().toggleOrderedList().run(),
}

/** The toolbar, group by group; a label is the name of a text under `visitDetail.richTextEditor.toolbar`. */
export const richTextCommands = [
  [
    { label: 'heading1', icon: Icons.Heading1, ...heading(1) },
    { label: 'heading2', icon: Icons.Heading2, ...heading(2) },
    { label: 'heading3', icon: Icons.Heading3, ...heading(3) },
  ],
  [
    { label: 'bold', icon: Icons.Bold, ...mark('bold') },
    { label: 'italic', icon: Icons.Italic, ...mark('italic') },
    { label: 'underline', icon: Icons.Underline, ...mark('underline') },
    { label: 'strikethrough', icon: Icons.Strikethrough, ...mark('strike') },
    { label: 'highlight', icon: Icons.Highlighter, ...mark('highlight') },
  ],
  [
    { label: 'bulletList', icon: Icons.List, ...bulletList },
    { label: 'orderedList', icon: Icons.ListOrdered, ...orderedList },
  ],
  [
    { label: 'alignLeft', icon: Icons.AlignLeft, ...alignment('left') },
    { label: 'alignCenter', icon: Icons.AlignCenter, ...alignment('center') },
    { label: 'alignRight', icon: Icons.AlignRight, ...alignment('right') },
    { label: 'alignJustify', icon: Icons.AlignJustify, ...alignment('justify') },
  ],
  [
    { label: 'code', icon: Icons.Code, ...mark('code') },
    { label: 'subscript', icon: Icons.Subscript, ...mark('subscript') },
    { label: 'superscript', icon: Icons.Superscript, ...mark('superscript') },
  ],
] as const
