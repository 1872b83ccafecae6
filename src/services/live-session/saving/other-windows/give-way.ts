import { toast } from 'sonner'
import { t } from '@/i18n'
import { saveAllTyped } from '@/services/autosave'
import { isLiveVisitStatus, isRunningVisitStatus } from '@/services/visits'
import { endWithoutLastWords } from '../../end/complete-visit'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import { handWordsOver } from './window-news'
import { sendWhatIsMissing } from '../save-transcript'
import { stopAndSaveLiveVisit } from '../stop-and-save'

/** Another tab or device goes on with the given session, or ends it. */
export async function giveWay(visitId: number, by: 'window' | 'device' = 'window') {
  const live = getLiveVisitState()
  if (visitId !== live.visitId) {
    await saveAllTyped()
    return
  }
  // Else its last words would come when the record takes none any more.
  if (live.completionInProgress) return endWithoutLastWords()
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
