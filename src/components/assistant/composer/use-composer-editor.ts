import { useEditor, useEditorState, type Editor } from '@tiptap/react'
import StarterKit from '@tiptap/starter-kit'
import { useEffect, useState } from 'react'
import { composerLength, hasMention, type ComposerText } from '@/services/assistant'
import type { ComposerWriting } from './composer-props'
import { focusText } from './focus-text'
import { createMentionTrigger } from './mention/mention-trigger'
import { createPatientMentionExtension } from './mention/patient-mention-extension'
import { pastedAsLines } from './pasted-lines'
import { useShownDocument } from './use-shown-document'

const plainText = StarterKit.configure({
  blockquote: false,
  bold: false,
  bulletList: false,
  code: false,
  codeBlock: false,
  dropcursor: false,
  gapcursor: false,
  heading: false,
  horizontalRule: false,
  italic: false,
  link: false,
  listItem: false,
  listKeymap: false,
  orderedList: false,
  strike: false,
  trailingNode: false,
  underline: false,
})

interface ComposerEditorOptions {
  text: ComposerText
  writing: ComposerWriting | null
  autoFocus: boolean
  label?: string
  canMention: boolean
  /** The chat is about one patient, and an "@" says so. */
  isPatientChat: boolean
  /** Takes an Enter that belongs to no word in the making. */
  onEnter: (event: KeyboardEvent) => boolean
  onTakeOver?: () => void
}

/** The text field of a message: plain text in one paragraph, with a patient in it at most. */
export function useComposerEditor(options: ComposerEditorOptions) {
  const { text, writing, autoFocus, label, canMention, isPatientChat, onEnter, onTakeOver } = options
  const [trigger] = useState(createMentionTrigger)
  const [firstOptions] = useState(() => ({
    extensions:
      canMention || isPatientChat ? [plainText, createPatientMentionExtension(trigger)] : [plainText],
    content: text.get(),
  }))
  const editor = useEditor({
    ...firstOptions,
    enableInputRules: false,
    enablePasteRules: false,
    editorProps: {
      ...pastedAsLines(canMention),
      attributes: {
        role: 'textbox',
        'aria-multiline': 'true',
        class:
          'ph-no-capture max-h-40 min-h-11 overflow-y-auto py-1 text-base break-words whitespace-pre-wrap focus-visible:outline-hidden',
        ...(label && { 'aria-label': label }),
      },
      handleKeyDown: (_view, event) => event.key === 'Enter' && !event.shiftKey && onEnter(event),
    },
    onUpdate: ({ editor }) => {
      text.set(editor.getJSON())
      if (writing) onTakeOver?.()
    },
  })
  useShownDocument(editor, text, writing)
  useEffect(() => {
    // The library gives up an editor that is drawn slowly; the next one gets the focus.
    if (autoFocus && !editor.isDestroyed) focusText(editor)
  }, [editor, autoFocus])
  const facts = useEditorState({ editor, selector: ({ editor }) => factsOf(editor) })
  return { editor, trigger, ...facts }
}

/** Drawing may take so long that the library gives the first editor up. Another follows at once. */
function factsOf(editor: Editor | null) {
  if (!editor || editor.isDestroyed) return { isEmpty: true, length: 0, hasMention: false }
  const document = editor.getJSON()
  return { isEmpty: editor.isEmpty, length: composerLength(document), hasMention: hasMention(document) }
}
