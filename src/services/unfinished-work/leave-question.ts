import { create } from 'zustand'
import type { TextKey } from '@/i18n'
import { workLostBy, type WorkKind } from './register'

interface Texts {
  title: TextKey
  body: TextKey
  confirm: TextKey
}

export const LEAVE_TEXTS: Texts = {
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
  file: { ...LEAVE_TEXTS, body: 'unfinishedWork.leave.files' },
}

interface Question {
  texts: Texts
  answer: (mayLeave: boolean) => void
}

// Guests are asked nothing: marked so, it stays out of their download.
/** `LeaveGuard` draws it. */
export const useLeaveQuestion = /* @__PURE__ */ create<{ question: Question | null }>(() => ({
  question: null,
}))

const ask = (texts: Texts) =>
  new Promise<boolean>((resolve) => {
    // Another page wants to come meanwhile: the answer is about that one.
    useLeaveQuestion.getState().question?.answer(false)
    const answer = (mayLeave: boolean) => {
      useLeaveQuestion.setState({ question: null })
      resolve(mayLeave)
    }
    useLeaveQuestion.setState({ question: { texts, answer } })
  })

/** The page whose words somebody has agreed to lose. Whoever types on means to keep them again. */
let givenUpPage: string | null = null
function giveUpPage() {
  givenUpPage = location.pathname
  const keep = () => (givenUpPage = null)
  for (const change of ['input', 'drop']) window.addEventListener(change, keep, { capture: true, once: true })
}

/**
 * Asks before something is lost with the page that is open. What starts something and opens its page afterwards asks
 * first: whoever stays for their last words finds all else as it was. It is not asked again when that page opens.
 */
export async function mayLeavePage(): Promise<boolean> {
  const lost = workLostBy('leavingPage')
  const asking = lost.find(({ askToLeave }) => askToLeave)
  if (asking?.askToLeave && !(await asking.askToLeave())) return false
  const kinds = lost.filter(({ askToLeave }) => !askToLeave).map(({ kind }) => kind)
  if (kinds.length === 0 || givenUpPage === location.pathname) return true
  const special = kinds.find((kind) => TEXTS_OF[kind])
  const mayLeave = await ask((special && TEXTS_OF[special]) ?? LEAVE_TEXTS)
  if (mayLeave) giveUpPage()
  return mayLeave
}
