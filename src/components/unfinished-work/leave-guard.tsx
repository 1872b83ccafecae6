import { useBlocker } from '@tanstack/react-router'
import { useState } from 'react'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t, type TextKey } from '@/i18n'
import { workLostBy, type WorkKind } from '@/services/unfinished-work'

interface Question {
  title: TextKey
  body: TextKey
  confirm: TextKey
}

const QUESTION_ABOUT_TEXT: Question = {
  title: 'unfinishedWork.leave.title',
  body: 'unfinishedWork.leave.text',
  confirm: 'unfinishedWork.leave.confirm',
}

const QUESTIONS: Partial<Record<WorkKind, Question>> = {
  template: {
    title: 'noteTemplates.unsaved.title',
    body: 'noteTemplates.unsaved.body',
    confirm: 'noteTemplates.unsaved.confirm',
  },
}

/** Asks before another page takes the place of one that holds what would go with it. */
export function LeaveGuard() {
  const [question, setQuestion] = useState(QUESTION_ABOUT_TEXT)
  const held = useBlocker({
    shouldBlockFn({ current, next }) {
      const [lost] = workLostBy('leavingPage')
      if (!lost || current.pathname === next.pathname) return false
      setQuestion(QUESTIONS[lost.kind] ?? QUESTION_ABOUT_TEXT)
      return true
    },
    enableBeforeUnload: false,
    withResolver: true,
  })
  return (
    <ConfirmDialog
      isDanger
      open={held.status === 'blocked'}
      title={t(question.title)}
      body={t(question.body)}
      keepLabel={t('common.cancel')}
      confirmLabel={t(question.confirm)}
      onOpenChange={(isOpen) => !isOpen && held.reset?.()}
      onConfirm={() => held.proceed?.()}
    />
  )
}
