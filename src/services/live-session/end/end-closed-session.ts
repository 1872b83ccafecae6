import { toast } from 'sonner'
import { isRefusal } from '@/config/backend/api'
import { queryClient } from '@/config/queries/query-client'
import { t } from '@/i18n'
import { audioUploadQueue } from '@/services/audio-upload'
import { transcriptionEngine } from '@/services/transcription'
import {
  fetchVisit,
  isOverVisitStatus,
  isRunningVisitStatus,
  refreshVisitLists,
  visitKeys,
} from '@/services/visits'
import { keepRefusedWords } from '@/services/unfinished-work'
import { pause, withTimeLimit } from '@/utils/waiting'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { hasUnsavedNotes } from '../live-visit/records'
import { unsavedWordsOf } from '../saving/left-page/kept-words'
import { hasRecordedMore, withLastWords } from '../saving/recording-update'
import { letGoOfEndedVisit, useAutoEndVisit } from './auto-end-visit'
import { useEndVisitAnywhere } from './use-end-visit-anywhere'

const ENDING_TIME_MS = 10_000
const NOTICE_MS = 15_000
/** They can still be read, if they come soon. */
const LAST_WORDS_MS = 3_000

type Fate = 'open' | 'ended' | 'closed'

/** Closed: the record was deleted, or is no longer open to whoever records it. No answer changes nothing. */
const fateOf = (visitId: number): Promise<Fate> =>
  fetchVisit(visitId).then(
    ({ status }) => (isOverVisitStatus(status) ? 'ended' : 'open'),
    (error: unknown) => (isRefusal(error) ? 'closed' : 'open'),
  )

/**
 * A session doesn't outlast its clinician's right to record it. It is ended and saved while that is still possible.
 * Whatever becomes of that, nobody is heard any more, and the clinician is told.
 */
export function useEndClosedSession() {
  const endVisit = useEndVisitAnywhere()
  return () => (ending ??= end(endVisit).finally(() => (ending = null)))
}

/** Asks what became of the session in other windows and on other devices, and gives whether it is over. */
export function useEndSessionIfClosed() {
  const endClosedSession = useEndClosedSession()
  const autoEndVisit = useAutoEndVisit()
  return async () => {
    const { visitId } = getLiveVisitState()
    if (visitId === null || !hasLiveVisit()) return false
    const fate = await fateOf(visitId)
    if (fate === 'closed') void endClosedSession()
    const { visitStatus, completionInProgress } = getLiveVisitState()
    if (fate === 'ended' && hasLiveVisit(visitId) && !completionInProgress) {
      if (isRunningVisitStatus(visitStatus)) autoEndVisit(visitId)
      else void letGoOfEndedVisit(visitId)
    }
    return fate !== 'open'
  }
}

/** Fails when the record is closed. Nobody waits long then for the last words, which it would no longer take. */
const refusalOf = (visitId: number) =>
  new Promise<never>((_, reject) => {
    fetchVisit(visitId).catch((error: unknown) => isRefusal(error) && reject(error))
  })

/** What was said and typed since the last save. */
function unsavedTexts(visitId: number) {
  const live = getLiveVisitState()
  const said = unsavedWordsOf(visitId, withLastWords(live)).transcript.map(({ text }) => text)
  return hasUnsavedNotes(live) ? [...said, live.personalNotes] : said
}

/** Several may notice that the session is closed. */
let ending: Promise<void> | null = null

async function end(endVisit: ReturnType<typeof useEndVisitAnywhere>) {
  const live = getLiveVisitState()
  const { visitId, resetVisit } = live
  if (visitId === null || !hasLiveVisit()) return
  const tell = (outcome: 'saved' | 'lost' | 'unsaved') =>
    toast[outcome === 'saved' ? 'info' : 'warning'](t(`visits.closedSession.${outcome}`), {
      duration: NOTICE_MS,
    })
  try {
    await withTimeLimit(
      Promise.race([endVisit({ visitId }), refusalOf(visitId)]),
      ENDING_TIME_MS,
      'The end of the session has not reached the backend',
    )
    tell('saved')
  } catch (error) {
    const isLost = isRefusal(error)
    if (isLost) await Promise.race([transcriptionEngine.stop(), pause(LAST_WORDS_MS)])
    void transcriptionEngine.stop({ dropBacklog: isLost })
    if (!isLost) return void tell('unsaved')
    audioUploadQueue.discardRecording(visitId)
    const hasWords = keepRefusedWords(unsavedTexts(visitId), 'recording')
    resetVisit()
    void queryClient.resetQueries({ queryKey: visitKeys.detail(visitId) })
    refreshVisitLists()
    // The words come with their reason. A session of which everything is saved may have ended well in another window.
    if (!hasWords && hasRecordedMore(live)) tell('lost')
  }
}
