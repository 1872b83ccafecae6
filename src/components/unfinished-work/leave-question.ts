import { create } from 'zustand'
import { onFormGone, typedForms } from '@/components/kit/forms/open-forms'
import { queryClient } from '@/config/queries/query-client'
import type { TextKey } from '@/i18n'
import { leaveWork, registerUnfinishedWork, workLostBy, type WorkKind } from '@/services/unfinished-work'

/** A form that was sent is saved once its request has ended well, whatever its page does then. */
function whereIs(form: ReturnType<typeof typedForms>[number]): 'here' | 'onItsWay' | 'saved' {
  const sentAt = form.sentAt()
  if (sentAt === null) return 'here'
  const requests = queryClient.getMutationCache().getAll()
  // The first one is the form's own; it may take others, and live with their failure.
  const status = requests.find(({ state }) => state.submittedAt >= sentAt)?.state.status
  if (status === 'error') return 'here'
  return status === 'pending' ? 'onItsWay' : 'saved'
}

registerUnfinishedWork({
  kind: 'text',
  isUnfinished: () => typedForms().some((form) => whereIs(form) !== 'saved'),
  isLostBy: (wayOut) => wayOut !== 'leavingPage' || typedForms().some((form) => whereIs(form) === 'here'),
})

onFormGone(leaveWork)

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
