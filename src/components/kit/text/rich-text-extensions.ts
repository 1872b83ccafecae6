import Highlight from '@tiptap/extension-highlight'
import Subscript from '@tiptap/extension-subscript'
import Superscript from '@tiptap/extension-superscript'
import TextAlign from '@tiptap/extension-text-align'
import StarterKit from '@tiptap/starter-kit'

export const richTextExtensions = [
  StarterKit.configure({
    // Notes hold neither of them, so typing "---" or "```" stays text.
    codeBlock: false,
    horizontalRule: false,
    // It would add an empty paragraph after a list, and with it change a text that nobody edited.
    trailingNode: false,
    link: { openOnClick: false, autolink: false },
  }),
  Highlight.configure({ multicolor: true }),
  Subscript,
  Superscript,
  TextAlign.configure({ types: ['heading', 'paragraph'] }),
]
