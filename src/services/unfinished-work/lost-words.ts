import { toast } from 'sonner'
import { t } from '@/i18n'
import { workLostBy } from './register'

// Nobody can be asked before their session expires, or their clinic closes a page to them. So they hear afterwards that
// it took what they were writing. The notice stays until they have seen it, and goes when somebody else comes.

/** Each one is a new notice: what is shown in place of one that is just going away goes with it. */
let notice: string | number | undefined

export const losesWords = (wayOut: 'leavingPage' | 'sessionExpiring') =>
  workLostBy(wayOut).some(({ kind }) => kind === 'text' || kind === 'template')

export function tellOfLostWords(cause: 'signedOut' | 'pageClosed') {
  forgetLostWords()
  notice = toast.warning(t(`unfinishedWork.lost.${cause}`), { duration: Infinity })
}

export function forgetLostWords() {
  if (notice !== undefined) toast.dismiss(notice)
  notice = undefined
}
