import { useState } from 'react'
import { useUnfinishedWork } from '@/services/unfinished-work'

type Question =
  /** Something else was chosen while words are not saved yet. */
  { kind: 'leave'; goOn: () => void; stay?: () => void } | { kind: 'revert'; revert: () => Promise<boolean> }

interface NoteEdit {
  hasUnsavedChanges: boolean
  /** Whether it is saved. */
  saveEdit: () => Promise<boolean>
  discardEdit: () => void
}

/** Whatever would end the edit of a note asks here first. */
export function useNoteEditExitGuard({ hasUnsavedChanges, saveEdit, discardEdit }: NoteEdit) {
  const [question, setQuestion] = useState<Question | null>(null)
  const [isSaving, setSaving] = useState(false)
  useUnfinishedWork({
    kind: 'note',
    isUnfinished: () => hasUnsavedChanges,
    isLostBy: (wayOut) => wayOut !== 'signingOut',
    askToLeave: () =>
      new Promise((answer) =>
        setQuestion({ kind: 'leave', goOn: () => answer(true), stay: () => answer(false) }),
      ),
  })

  function proceed() {
    setQuestion(null)
    if (question?.kind === 'leave') question.goOn()
  }

  return {
    isDialogOpen: question !== null,
    isRevertDialog: question?.kind === 'revert',
    isSaving,
    requestExit(goOn: () => void) {
      if (hasUnsavedChanges) {
        setQuestion({ kind: 'leave', goOn })
        return
      }
      discardEdit()
      goOn()
    },
    requestCancel({
      hasChangesSinceStart,
      revert,
    }: {
      hasChangesSinceStart: boolean
      revert: () => Promise<boolean>
    }) {
      if (hasChangesSinceStart) setQuestion({ kind: 'revert', revert })
      else void revert()
    },
    async saveAndLeave() {
      if (isSaving) return
      setSaving(true)
      const isSaved = await saveEdit()
      setSaving(false)
      if (isSaved) proceed()
    },
    async discardAndLeave() {
      if (question?.kind === 'revert') {
        if (await question.revert()) proceed()
        return
      }
      discardEdit()
      proceed()
    },
    closeDialog() {
      if (question?.kind === 'leave') question.stay?.()
      setQuestion(null)
    },
  }
}
export type NoteEditExitGuard = ReturnType<typeof useNoteEditExitGuard>
