import { toast } from 'sonner'
import { t } from '@/i18n'
import { saveAllTyped } from '@/services/autosave'
import { isLiveVisitStatus, VISIT_STATUS } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { handWordsOver } from './other-windows'
import { sendWhatIsMissing } from './save-transcript'
import { stopAndSaveLiveVisit } from './stop-and-save'

/** Another tab wants this one to save: because it goes on with the given session, or to sign out. */
export async function giveWay(visitId?: number) {
  const live = getLiveVisitState()
  if (visitId !== undefined && visitId !== live.visitId) {
    await saveAllTyped()
    return
  }
  handFinishedLinesOver()
  const saved = stopAndSaveLiveVisit()
  if (visitId !== undefined && (live.visitStatus === VISIT_STATUS.InProgress || live.sessionInterrupted)) {
    live.markContinuedElsewhere()
    toast.info(t('visits.continuedElsewhere'), { duration: 15_000 })
  }
  await saved
  handFinishedLinesOver()
  if (visitId !== undefined && isLiveVisitStatus(live.visitStatus)) await sendWhatIsMissing(visitId)
}

/** What is still being spoken follows once it is finished. */
const handFinishedLinesOver = () => handWordsOver({ ...getLiveVisitState(), partialTurn: null })
