import { EditorContent, useEditor } from '@tiptap/react'
import { useLayoutEffect, useRef, useState } from 'react'
import { cn } from 'tailwind-variants'
import { flattenHtml } from '@/utils/markup/flatten-html'
import { linesOfHtml } from '@/utils/markup/html-lines'
import type { Merged } from '@/utils/texts/merge-lines'
import { selectedHtml } from '@/utils/markup/selected-html'
import { keepColumns } from '@/utils/markup/white-space'
import { isInTextField } from '../overlays/writing'
import { copyNumbers } from './copied-numbers'
import { flattenPasted, pasteEvents } from './flatten-pasted'
import { richTextExtensions, richTextRules } from './rich-text-extensions'
import { RichTextToolbar } from './rich-text-toolbar'
import { showChanges } from './show-changes'

export type RichTextEditorProps = {
  /** HTML. */
  value: string
  /**
   * Each edit of the user, never the editor's own rewriting of `value`. It is made to the newest text: what another
   * device has changed may not be drawn yet.
   */
  onChange: (edit: TextEdit) => void
  /** One text of two that both go on from `before`. */
  merge: (before: string, mine: string, theirs: string) => Merged<string>
  placeholder?: string
  'aria-label'?: string
  autoFocus?: boolean
  className?: string
}

/** The text with the edit in it. */
export type TextEdit = (newest: string) => string

/** Above and below the line that is typed. The editor scrolls by itself and does not ask the page for this. */
const ROOM_FOR_BARS = { top: 96, bottom: 96, left: 0, right: 0 }

export function RichTextSurface({
  value,
  onChange,
  merge,
  placeholder,
  'aria-label': ariaLabel,
  autoFocus = false,
  className,
}: RichTextEditorProps) {
  const [firstValue] = useState(value)
  const [isComposing, setComposing] = useState(false)
  /** The text as far as the editor shows it, and what the editor made of it. */
  const shown = useRef<{ text: string; html: string }>(undefined)

  const editor = useEditor({
    extensions: richTextExtensions,
    ...richTextRules,
    content: flattenHtml(firstValue),
    // Whoever edits a long text looks at the place that is to change. A note also comes back after an instruction about
    // it: the next words are meant for the field in which somebody writes by then.
    onCreate: ({ editor }) => {
      if (autoFocus && !isInTextField()) editor.commands.focus('start', { scrollIntoView: false })
    },
    editorProps: {
      scrollThreshold: ROOM_FOR_BARS,
      scrollMargin: ROOM_FOR_BARS,
      clipboardTextSerializer: () => linesOfHtml(selectedHtml()),
      handleDOMEvents: pasteEvents,
      transformPastedHTML: flattenPasted,
      transformCopied: copyNumbers,
      attributes: {
        class: 'rich-text min-h-32 px-4 py-3 text-sm focus-visible:outline-hidden',
        ...(ariaLabel && { 'aria-label': ariaLabel }),
        ...(placeholder && { 'data-placeholder': placeholder }),
      },
    },
    onUpdate: ({ editor }) => {
      const html = keepColumns(editor.getHTML())
      const before = shown.current
      if (!before || html === before.html) return
      shown.current = { text: html, html }
      onChange((newest) => (newest === before.text ? html : merge(before.html, html, newest).text))
    },
  })

  useLayoutEffect(() => {
    // Drawing took so long that the library gave this one up. Another follows at once.
    if (editor.isDestroyed) return
    // Keyboards of phones, and Japanese and Chinese ones, write a word anew with each letter, where it began.
    if (isComposing) return
    // What the caller echoes is already shown: setting it again would move the cursor.
    if (value === shown.current?.text) return
    if (shown.current) showChanges(editor, flattenHtml(value))
    shown.current = { text: value, html: editor.getHTML() }
  }, [editor, value, isComposing])

  return (
    <div
      data-slot="rich-text-editor"
      className={cn(
        'overflow-hidden rounded-lg border border-base-border bg-base-background focus-within:border-brand-ring',
        className,
      )}
    >
      <RichTextToolbar editor={editor} />
      <EditorContent
        editor={editor}
        onCompositionStart={() => setComposing(true)}
        onCompositionEnd={() => setComposing(false)}
      />
    </div>
  )
}
