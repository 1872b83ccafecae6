import { useBlocker } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { setHasUnsavedNoteChanges } from '@/services/notes'

type Question =
  /** Something else was chosen while words are not saved yet. */
  { kind: 'leave'; goOn: () => void } | { kind: 'revert'; revert: () => Promise<boolean> }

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
  const heldNavigation = useBlocker({
    shouldBlockFn: () => hasUnsavedChanges,
    enableBeforeUnload: hasUnsavedChanges,
    withResolver: true,
  })

  useEffect(() => {
    setHasUnsavedNoteChanges(hasUnsavedChanges)
    return () => setHasUnsavedNoteChanges(false)
  }, [hasUnsavedChanges])

  function proceed() {
    setQuestion(null)
    if (question?.kind === 'leave') question.goOn()
    heldNavigation.proceed?.()
  }

  return {
    isDialogOpen: question !== null || heldNavigation.status === 'blocked',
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
      setQuestion(null)
      heldNavigation.reset?.()
    },
  }
}
export type NoteEditExitGuard = ReturnType<typeof useNoteEditExitGuard>
