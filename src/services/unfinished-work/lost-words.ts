import { toast } from 'sonner'
import { t } from '@/i18n'
import { keepWordsOfClosedPage } from './refused-words'
import { workLostBy } from './register'

// Nobody can be asked before their session expires, or their clinic closes a page to them. So they hear afterwards that
// it took what they were writing. The notice stays until they have seen it, and goes when somebody else comes.

type Cause = 'signedOut' | 'uploadsCancelled' | 'pageClosed'

let notice: { cause: Cause; id: string | number } | undefined

export const losesWords = (wayOut: 'leavingPage' | 'sessionExpiring') =>
  workLostBy(wayOut).some(({ kind }) => kind === 'text' || kind === 'template')

/** What somebody who comes back after their session has expired must hear. */
export function lossByExpiry(): Cause | null {
  if (losesWords('sessionExpiring')) return 'signedOut'
  return workLostBy('sessionExpiring').some(({ kind }) => kind === 'file') ? 'uploadsCancelled' : null
}

/**
 * Several may notice the same loss, which is said once. Each notice has an id of its own: what took the place of one that
 * is just going away would go with it.
 */
export function tellOfLostWords(cause: Cause) {
  if (cause === 'pageClosed' && keepWordsOfClosedPage()) return
  if (notice?.cause === cause && toast.getToasts().some(({ id }) => id === notice?.id)) return
  forgetLostWords()
  notice = { cause, id: toast.warning(t(`unfinishedWork.lost.${cause}`), { duration: Infinity }) }
}

export function forgetLostWords() {
  if (notice) toast.dismiss(notice.id)
  notice = undefined
}
