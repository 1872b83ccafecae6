import { useBlocker } from '@tanstack/react-router'
import { useState } from 'react'
import { typedForms } from '@/components/kit/forms/open-forms'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t, type TextKey } from '@/i18n'
import { registerUnfinishedWork, workLostBy, type WorkKind } from '@/services/unfinished-work'

registerUnfinishedWork({
  kind: 'text',
  isUnfinished: () => typedForms().length > 0,
  // A form that has been sent may lead to the page of what it made.
  isLostBy: (wayOut) => wayOut !== 'leavingPage' || typedForms().some(({ isSending }) => !isSending),
})

interface Texts {
  title: TextKey
  body: TextKey
  confirm: TextKey
}

const TEXTS: Texts = {
  title: 'unfinishedWork.leave.title',
  body: 'unfinishedWork.leave.text',
  confirm: 'unfinishedWork.leave.confirm',
}

const TEXTS_OF: Partial<Record<WorkKind, Texts>> = {
  template: {
    title: 'noteTemplates.unsaved.title',
    body: 'noteTemplates.unsaved.body',
    confirm: 'noteTemplates.unsaved.confirm',
  },
  file: { ...TEXTS, body: 'unfinishedWork.leave.files' },
}

interface Question {
  texts: Texts
  answer: (mayLeave: boolean) => void
}

/** Asks before another page takes the place of one that holds what would go with it. */
export function LeaveGuard() {
  const [question, setQuestion] = useState<Question | null>(null)
  const ask = (texts: Texts) => new Promise<boolean>((answer) => setQuestion({ texts, answer }))

  async function mayLeave() {
    const lost = workLostBy('leavingPage')
    const asking = lost.find(({ askToLeave }) => askToLeave)
    if (asking?.askToLeave && !(await asking.askToLeave())) return false
    const kinds = lost.filter(({ askToLeave }) => !askToLeave).map(({ kind }) => kind)
    if (kinds.length === 0) return true
    const special = kinds.find((kind) => TEXTS_OF[kind])
    return ask((special && TEXTS_OF[special]) ?? TEXTS)
  }
  useBlocker({
    shouldBlockFn: async ({ current, next }) => current.pathname !== next.pathname && !(await mayLeave()),
    enableBeforeUnload: false,
  })

  function answer(isLeaving: boolean) {
    question?.answer(isLeaving)
    setQuestion(null)
  }
  const { title, body, confirm } = question?.texts ?? TEXTS
  return (
    <ConfirmDialog
      isDanger
      open={question !== null}
      title={t(title)}
      body={t(body)}
      keepLabel={t('common.cancel')}
      confirmLabel={t(confirm)}
      onOpenChange={(isOpen) => !isOpen && answer(false)}
      onConfirm={() => answer(true)}
    />
  )
}
