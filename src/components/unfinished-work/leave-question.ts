import { create } from 'zustand'
import { typedForms } from '@/components/kit/forms/open-forms'
import type { TextKey } from '@/i18n'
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

export const TEXTS: Texts = {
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

/** `LeaveGuard` draws it. */
export const useLeaveQuestion = create<{ question: Question | null }>(() => ({ question: null }))

const ask = (texts: Texts) =>
  new Promise<boolean>((resolve) => {
    const answer = (mayLeave: boolean) => {
      useLeaveQuestion.setState({ question: null })
      resolve(mayLeave)
    }
    useLeaveQuestion.setState({ question: { texts, answer } })
  })

/** Asks before something is lost with the page that is open. To be called by whatever takes its place. */
export async function mayLeavePage(): Promise<boolean> {
  const lost = workLostBy('leavingPage')
  const asking = lost.find(({ askToLeave }) => askToLeave)
  if (asking?.askToLeave && !(await asking.askToLeave())) return false
  const kinds = lost.filter(({ askToLeave }) => !askToLeave).map(({ kind }) => kind)
  if (kinds.length === 0) return true
  const special = kinds.find((kind) => TEXTS_OF[kind])
  return ask((special && TEXTS_OF[special]) ?? TEXTS)
}
