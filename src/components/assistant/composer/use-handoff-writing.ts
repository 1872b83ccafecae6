import type { Editor } from '@tiptap/react'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { textToComposerDoc } from './document/composer-document'

/** A summary that is written into the composer, as far as it has come. */
export interface ComposerWriting {
  status: 'waiting' | 'writing' | 'done'
  text: string
}

interface HandoffWriting {
  writing: ComposerWriting | null | undefined
  onWritten?: () => void
  onTextChange?: (text: string) => void
}

/** Shows the summary until it is complete, or until the clinician writes and so takes over. */
export function useHandoffWriting(editor: Editor, { writing, onWritten, onTextChange }: HandoffWriting) {
  const [isTakenOver, setIsTakenOver] = useState(false)
  const shownText = useRef('')
  const { status, text = '' } = writing ?? {}
  if (isTakenOver && !status) setIsTakenOver(false)
  const isDone = status === 'done'
  const isWriting = Boolean(status) && !isDone && !isTakenOver

  const show = useEffectEvent((editor: Editor, text: string) => {
    if (!text || text === shownText.current || isGone(editor)) return
    shownText.current = text
    editor.commands.setContent(textToComposerDoc(text) ?? null, { emitUpdate: false })
  })
  const finish = useEffectEvent((editor: Editor) => {
    if (isGone(editor)) return
    if (!isTakenOver) {
      show(editor, text)
      editor.commands.focus('end')
      onTextChange?.(text)
    }
    onWritten?.()
  })
  useEffect(() => {
    if (isWriting) show(editor, text)
  }, [editor, isWriting, text])
  useEffect(() => {
    if (isDone || isTakenOver) finish(editor)
  }, [editor, isDone, isTakenOver])

  return { isWriting, takeOver: () => isWriting && setIsTakenOver(true) }
}

/** The library gives up an editor that is drawn slowly; the next one gets the text. */
const isGone = (editor: Editor | null) => !editor || editor.isDestroyed
