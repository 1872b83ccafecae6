import { useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { readNow } from '@/config/queries/read-now'
import { t } from '@/i18n'
import { visitQueries } from '@/services/visits'
import { withTimeLimit } from '@/utils/waiting'
import type { Source } from '@desktop/analytics-source'
import type { VisitRequest } from '@desktop/bridge-records'
import { showEndFailed, useQueuedCompletion } from '../end/queued-completion'
import { useEndVisitAnywhere } from '../end/use-end-visit-anywhere'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { isListening } from '../live-visit/records'
import { hearOfRecording } from '../saving/other-devices/others'
import { findActiveVisit } from '../start/active-session'
import { pauseSession } from '../start/pause-and-resume'
import { resumeOrStartTranscription } from '../start/resume-transcription'
import { useOpenSessionPage } from '../start/start-visit-session'
import { trackSessionResumed } from '../visit-changes/recording-reports'

function pause(source: Source) {
  const live = getLiveVisitState()
  if (live.visitId !== null && isListening(live))
    pauseSession({ id: live.visitId, ...live.visitConfig }, source)
}

/** The clinician talks on already: over a connection that says nothing, the session goes on. */
const LONGEST_LOOK_MS = 1_000
const readSoon = (visitId: number) =>
  withTimeLimit(readNow(visitQueries.detail(visitId)), LONGEST_LOOK_MS, 'No answer in time').catch(() => null)

/** Resumes also a session that an earlier run of the application left paused. */
async function resume(visitId: number, source: Source) {
  const visit = await readSoon(visitId)
  if (visit && hearOfRecording(visit)) {
    toast.warning(t('visits.recordingElsewhere.resumeHere'))
    desktopBridge()?.showMainWindow()
    return
  }
  if (!hasLiveVisit(visitId)) {
    getLiveVisitState().hydrateFromVisit(visit ?? (await readNow(visitQueries.detail(visitId))))
  }
  const { visitConfig, patientName } = getLiveVisitState()
  const hasResumed = await resumeOrStartTranscription(visitId, visitConfig.visitType, { patientName })
  if (hasResumed) trackSessionResumed(source, { id: visitId, ...visitConfig })
}

/** Carries out what the clinician chooses in the widget. What fails leaves the session paused, and its page says so. */
export function useNotchRequests() {
  const endVisit = useEndVisitAnywhere()
  const queueFor = useQueuedCompletion()
  const openSessionPage = useOpenSessionPage()
  const navigate = useNavigate()

  const onResume = useEffectEvent(async (source: Source) => {
    try {
      const active = await findActiveVisit()
      if (!active) return
      openSessionPage(active.id)
      if (!getLiveVisitState().saveFailureLocked) return await resume(active.id, source)
    } catch {
      toast.error(t('common.requestError'))
    }
    // The page says why it cannot go on, but may stand behind other windows.
    desktopBridge()?.showMainWindow()
  })
  const onEnd = useEffectEvent(async ({ visitId: shownVisitId, analyticsSource }: VisitRequest) => {
    const live = getLiveVisitState()
    if (live.completionInProgress) return
    const visitId = hasLiveVisit() && live.visitId !== null ? live.visitId : shownVisitId
    try {
      await endVisit({ visitId, analyticsSource, queueCompletion: queueFor(visitId) })
    } catch (error) {
      showEndFailed(error)
      openSessionPage(visitId)
      return
    }
    await navigate({ to: '/visits/$visitId', params: { visitId: String(visitId) } })
  })

  useEffect(() => {
    const shell = desktopBridge()
    const unsubscribe = [
      shell?.onNotchRequestPause(pause),
      shell?.onNotchRequestResume((source) => void onResume(source)),
      shell?.onNotchRequestEndVisit((visit) => void onEnd(visit)),
    ]
    return () => unsubscribe.forEach((end) => end?.())
  }, [])
}
