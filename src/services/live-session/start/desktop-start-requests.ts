import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useAnalyticsSource } from '@/services/analytics'
import { transcriptionEngine } from '@/services/transcription'
import { useUpdateVisit } from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import type { EventStartRequest, StartFailure, VisitRequest } from '@desktop/bridge-records'
import { isListening } from '../live-visit/records'
import { useStartUnlessSessionActive } from './active-session'
import { beginRecording } from './begin-recording'
import { useStartInstantSession } from './instant-session'
import { isSessionStartPending, tellShellWhenStarted, withSessionStartPending } from './session-start-pending'
import { useStartSessionFromCalendarEvent } from './start-from-event'
import { useOpenSessionPage } from './start-visit-session'

/** A request without a visit or an event is for a new telehealth visit. */
type DesktopStartRequest = Required<VisitRequest> | Required<EventStartRequest> | { analyticsSource: Source }

/** Gives the visit that was made for the start, if any. */
function useStartFromDesktop() {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  const openSessionPage = useOpenSessionPage()
  const startInstantSession = useStartInstantSession()
  const startFromEvent = useStartSessionFromCalendarEvent()

  /** Nobody is at the page: there are no questions. */
  async function startVisit(visitId: number, analyticsSource: Source) {
    if (isSessionStartPending()) return null
    await withSessionStartPending(() => beginRecording({ visitId, analyticsSource, updateVisit }))
    openSessionPage(visitId)
    return null
  }

  return async (request: DesktopStartRequest) => {
    const { analyticsSource } = request
    if ('visitId' in request) return startVisit(request.visitId, analyticsSource)
    if (!('event' in request)) return startInstantSession({ analyticsSource })
    const { event, joinedMeet } = request
    if (event.meetUrl && !joinedMeet) void desktopBridge()?.openExternalUrl(event.meetUrl)
    return startFromEvent(event, { analyticsSource })
  }
}

/**
 * Carries out the starts that the shell asks its main window for. Draw the question that it returns. However a start
 * ends, the shell hears whether somebody is heard, and tells the clinician, who looks at another window, when nobody is.
 */
export function useDesktopStartRequests() {
  const defaultSource = useAnalyticsSource()
  const start = useStartFromDesktop()
  const madeVisit = useRef<StartFailure['visit'] | null>(null)
  const { startUnlessSessionIsActive, activeSessionConfirm } = useStartUnlessSessionActive(
    async (request: DesktopStartRequest) => {
      const visit = await start(request)
      madeVisit.current = visit && { id: visit.id, name: visit.name }
    },
    {
      visitIdOf: (request) => ('visitId' in request ? request.visitId : undefined),
      resolveAnalyticsSource: ({ analyticsSource }) => analyticsSource,
      isAskedOutside: true,
    },
  )
  /** The last request, from its end or its question on until it is settled. */
  const [tried, setTried] = useState<DesktopStartRequest | null>(null)
  const { open: isAsking } = activeSessionConfirm

  const onRequest = useEffectEvent(async (request: DesktopStartRequest) => {
    madeVisit.current = null
    await startUnlessSessionIsActive(request)
    setTried(request)
    // A start that was refused before it began has told the shell nothing, and the widget waits for it.
    void tellShellWhenStarted()
  })

  useEffect(() => {
    if (tried && !isAsking) void tellOutcome(madeVisit.current)
  }, [tried, isAsking])

  useEffect(() => {
    const shell = desktopBridge()
    const unsubscribe = [
      shell?.onMainRequestStartVisit(
        ({ visitId, analyticsSource = defaultSource }) => void onRequest({ visitId, analyticsSource }),
      ),
      shell?.onMainRequestStartTelehealth(
        (source = defaultSource) => void onRequest({ analyticsSource: source }),
      ),
      shell?.onMainRequestStartVisitFromEvent(
        ({ analyticsSource = defaultSource, ...request }) => void onRequest({ ...request, analyticsSource }),
      ),
    ]
    return () => unsubscribe.forEach((end) => end?.())
  }, [defaultSource])

  return {
    ...activeSessionConfirm,
    onCancel: () => {
      activeSessionConfirm.onCancel()
      setTried(null)
      desktopBridge()?.askedStartSettled()
    },
  }
}

async function tellOutcome(madeVisit: StartFailure['visit'] | null) {
  await tellShellWhenStarted()
  // Another press may have begun a start of its own, which tells how it ends.
  if (isSessionStartPending()) return
  const isHeard = isListening({ transcriptionStatus: transcriptionEngine.getStatus() })
  if (isHeard) desktopBridge()?.askedStartSettled()
  else desktopBridge()?.askedStartMissed(madeVisit)
}
