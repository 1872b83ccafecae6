import { useEffect, useEffectEvent, useState } from 'react'
import type { NoteEditing } from '@/services/notes'
import type { Note } from '@/services/visits'

type CardEdit = {
  note: Note
  editing: NoteEditing
  focusNote: () => void
  sendInstruction: (instruction: string) => void
}

/** The edit of a card's note begins with its button, or with an instruction to the assistant. */
export function useCardEdit({ note, editing, focusNote, sendInstruction }: CardEdit) {
  const isEditing = editing.editingNoteId === note.id
  /** The note is edited because of an instruction, which may have been written already. */
  const [prompt, setPrompt] = useState<{ instruction?: string } | null>(null)
  /** The end of an edit leads back to the button that began it. */
  const [hasBeenEdited, setHasBeenEdited] = useState(false)

  const editBegan = useEffectEvent(() => {
    if (!prompt) focusNote()
    if (prompt?.instruction) sendInstruction(prompt.instruction)
  })
  useEffect(() => {
    if (isEditing) editBegan()
  }, [isEditing])

  function startEdit(reason: { instruction?: string } | null) {
    setPrompt(reason)
    setHasBeenEdited(true)
    if (!isEditing) editing.startEdit(note)
  }

  return { isEditing, isPrompted: prompt !== null, hasBeenEdited, startEdit }
}
