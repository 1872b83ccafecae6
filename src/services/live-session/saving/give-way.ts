import { toast } from 'sonner'
import { t } from '@/i18n'
import { saveAllTyped } from '@/services/autosave'
import { VISIT_STATUS } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { handWordsOver } from './other-windows'
import { stopAndSaveLiveVisit } from './stop-and-save'

/** What is still being spoken follows once it is finished. */
const handFinishedLinesOver = () => handWordsOver({ ...getLiveVisitState(), partialTurn: null })

/** A sign-out in another tab, or a session that goes on there, ends the recording here. Another session goes on. */
export async function giveWay(visitId = getLiveVisitState().visitId) {
  const live = getLiveVisitState()
  if (live.visitId !== visitId) {
    await saveAllTyped()
    return
  }
  const wasRecording = live.visitStatus === VISIT_STATUS.InProgress
  handFinishedLinesOver()
  await stopAndSaveLiveVisit()
  handFinishedLinesOver()
  if (wasRecording) toast.info(t('visits.continuedElsewhere'), { duration: 15_000 })
}
