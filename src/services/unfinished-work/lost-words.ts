import { toast } from 'sonner'
import { t } from '@/i18n'
import { workLostBy } from './register'

// Nobody can be asked before a session expires. So the person hears afterwards that it took what they were writing. The
// notice stays until they have seen it, and goes when somebody else comes.

const NOTICE_ID = 'lost-words'

export const signOutLosesWords = () =>
  workLostBy('signingOut').some(({ kind }) => kind === 'text' || kind === 'template')

export const tellOfLostWords = () =>
  toast.warning(t('unfinishedWork.lost'), { id: NOTICE_ID, duration: Infinity })

export function forgetLostWords() {
  if (toast.getToasts().some(({ id }) => id === NOTICE_ID)) toast.dismiss(NOTICE_ID)
}
