import { toast } from 'sonner'
import { t } from '@/i18n'
import { saveAllTyped } from '@/services/autosave'
import { isLiveVisitStatus, isRunningVisitStatus } from '@/services/visits'
import { pause } from '@/utils/waiting'
import { endWithoutLastWords } from '../../end/complete-visit'
import { whenLastWordsAreHere } from '../../end/ending'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import { handWordsOver } from './window-news'
import { sendWhatIsMissing } from '../save-transcript'
import { stopAndSaveLiveVisit } from '../stop-and-save'

/** Over a good line. The other window waits for five seconds at most. */
const LAST_WORDS_TAKE_MS = 1_500

/** Another tab or device goes on with the given session, or ends it. */
export async function giveWay(visitId: number, by: 'window' | 'device' = 'window') {
  const live = getLiveVisitState()
  if (visitId !== live.visitId) {
    await saveAllTyped()
    return
  }
  // Else its last words would come when the record takes none any more. What another device did before the end hurries nobody.
  if (live.completionInProgress && by === 'window') {
    await Promise.race([whenLastWordsAreHere(), pause(LAST_WORDS_TAKE_MS)])
    return endWithoutLastWords()
  }
  handWordsOver()
  const saved = stopAndSaveLiveVisit()
  if (isRunningVisitStatus(live.visitStatus) || live.sessionInterrupted) {
    live.markPausedOnPurpose()
    toast.info(t(`visits.continuedElsewhere.${by}`), { duration: 15_000 })
  }
  await saved
  handWordsOver()
  if (isLiveVisitStatus(live.visitStatus)) await sendWhatIsMissing(visitId)
}
