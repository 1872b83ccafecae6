import type { Editor } from '@tiptap/react'
import { useEffect, useRef } from 'react'
import { useStore } from 'zustand'
import {
  joinDocuments,
  textToComposerDoc,
  type ComposerDocument,
  type ComposerText,
} from '@/services/assistant'
import type { ComposerWriting } from './composer-props'

/** Shows what was not typed here: a message that came back, a summary as it is written. */
export function useShownDocument(editor: Editor, text: ComposerText, writing: ComposerWriting | null) {
  const written = useStore(text.store, ({ document }) => document)
  const summary = writing?.text
  useEffect(() => {
    const added = textToComposerDoc(summary)
    show(editor, added && written ? joinDocuments(added, written) : (added ?? written))
  }, [editor, written, summary])

  const isWriting = writing !== null
  const wasWriting = useRef(isWriting)
  useEffect(() => {
    if (wasWriting.current && !isWriting && !editor.isFocused) editor.commands.focus('end')
    wasWriting.current = isWriting
  }, [editor, isWriting])
}

const EMPTY: ComposerDocument = { type: 'doc', content: [{ type: 'paragraph' }] }

/** Changes only what differs, so that the cursor stays with the word that is being typed. */
function show(editor: Editor, document: ComposerDocument | null) {
  // The library gives up an editor that is drawn slowly; the next one gets the text.
  if (editor.isDestroyed) return
  const { doc, schema, tr } = editor.state
  const next = schema.nodeFromJSON(document ?? EMPTY)
  const start = doc.content.findDiffStart(next.content)
  const end = doc.content.findDiffEnd(next.content)
  if (start === null || !end) return
  // What is repeated may count as equal from both sides.
  const overlap = Math.max(0, start - Math.min(end.a, end.b))
  const slice = next.slice(start, end.b + overlap)
  editor.view.dispatch(tr.replace(start, end.a + overlap, slice).setMeta('preventUpdate', true))
}
