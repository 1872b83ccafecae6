import { toast } from 'sonner'
import { t } from '@/i18n'
import { workLostBy } from './register'

// Nobody can be asked before their session expires, or their clinic closes a page to them. So they hear afterwards that
// it took what they were writing. The notice stays until they have seen it, and goes when somebody else comes.

const NOTICE_ID = 'lost-words'

export const losesWords = (wayOut: 'leavingPage' | 'sessionExpiring') =>
  workLostBy(wayOut).some(({ kind }) => kind === 'text' || kind === 'template')

export const tellOfLostWords = (cause: 'signedOut' | 'pageClosed') =>
  toast.warning(t(`unfinishedWork.lost.${cause}`), { id: NOTICE_ID, duration: Infinity })

export function forgetLostWords() {
  if (toast.getToasts().some(({ id }) => id === NOTICE_ID)) toast.dismiss(NOTICE_ID)
}
