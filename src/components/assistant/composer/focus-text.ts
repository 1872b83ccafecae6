import type { Editor } from '@tiptap/react'

/**
 * Apart from the components: compiled, they would read the commands with each drawing, also of an editor that the
 * library has just given up.
 */
export const focusText = (editor: Editor) => void editor.commands.focus('end')
