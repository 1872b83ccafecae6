import type { Editor } from '@tiptap/react'
import type { ChatDepth } from '@/services/assistant'
import { getComposerText } from './document/composer-document'

/** What the screen does with a message. The patient and the last text come only with a message that names somebody. */
export type SendMessage = (
  text: string,
  patientId: number | null,
  depth: ChatDepth,
  textWithMention?: string,
) => Promise<{ accepted: boolean }>

/** Empties the composer at once; a refused message returns, unless another one has been begun. */
export const useSendMessage = (editor: Editor, onSend: SendMessage, depth: ChatDepth) => async () => {
  const document = editor.getJSON()
  const { patientId, text } = getComposerText(document, { withMention: false })
  if (!text && patientId === null) return
  editor.commands.clearContent(true)
  let isAccepted = false
  try {
    const outcome = await (patientId === null
      ? onSend(text, null, depth)
      : onSend(text, patientId, depth, getComposerText(document).text))
    isAccepted = outcome.accepted
  } finally {
    if (!isAccepted && !editor.isDestroyed && editor.isEmpty) editor.commands.setContent(document)
  }
}
