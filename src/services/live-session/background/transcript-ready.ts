import { useEffect, useEffectEvent, useSyncExternalStore } from 'react'
import { toast } from 'sonner'
import { isRefusal } from '@/config/backend/api'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t } from '@/i18n'
import {
  isAnyVisitCompletionPending,
  isTranscriptionFailed,
  isTranscriptionProcessing,
  isTranscriptReady,
  TRANSCRIPTION_POLL_INTERVAL_MS,
  useVisit,
  type VisitDetail,
} from '@/services/visits'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { useHasLiveVisit } from '../live-visit/recording-guards'
import { useWatchedVisitsStore } from '../live-visit/watched-visits'
import { failedTranscriptionText, useMissingNoteNotice } from './missing-note'
import { noticeNameOf, useIsVisitPageOpen, useOpenVisit } from './visit-page'

const TOAST_MS = 8_000

const isBehindOthers = () => IS_DESKTOP_APP && !document.hasFocus()

function onFocusChange(listener: () => void) {
  const listening = new AbortController()
  for (const event of ['focus', 'blur'])
    globalThis.addEventListener(event, listener, { signal: listening.signal })
  return () => listening.abort()
}

/** What is known from before the end has arrived says nothing yet. */
const isStillMade = (visit: VisitDetail) => isTranscriptionProcessing(visit) || isAnyVisitCompletionPending()

/** Tells the clinician what the backend has made of a visit that ended here. Its own page shows it anyway. */
export function useTranscriptReadyNotice(visitId: number) {
  const forget = useWatchedVisitsStore((watched) => watched.forget)
  const isSessionLive = useHasLiveVisit()
  const isPageOpen = useIsVisitPageOpen(visitId)
  const openVisit = useOpenVisit()
  // A notice that waits for the end of a session comes when the clinician looks here, too.
  useSyncExternalStore(onFocusChange, isBehindOthers)
  const { data: visit, error } = useVisit(visitId, {
    // The page of a visit asks by itself.
    refetchInterval: ({ state: { data } }) =>
      (!data || isStillMade(data)) && (IS_DESKTOP_APP || !isPageOpen) && TRANSCRIPTION_POLL_INTERVAL_MS,
    refetchIntervalInBackground: IS_DESKTOP_APP,
    // Each answer is looked at, also one like the last: the end may have arrived meanwhile.
    notifyOnChangeProps: 'all',
  })

  const isFailed = visit !== undefined && !isStillMade(visit) && isTranscriptionFailed(visit)
  useMissingNoteNotice(visitId, isFailed ? failedTranscriptionText(visit) : null)

  async function tell(visit: VisitDetail) {
    const title = t('visits.transcriptReadyToast.title')
    const notification = { visitId, title, body: visit.name || t('reminders.popup.untitled') }
    if (isBehindOthers() && (await desktopBridge()?.fireTranscriptReadyNotification(notification))) return
    if (isPageOpen) return
    toast.success(title, {
      description: noticeNameOf(visit),
      duration: TOAST_MS,
      action: { label: t('visits.transcriptReadyToast.open'), onClick: () => openVisit(visitId) },
    })
  }

  useEffect(() => {
    if (isRefusal(error)) forget(visitId)
    if (!visit || isStillMade(visit) || (isFailed && !isPageOpen)) return
    const isReady = isTranscriptReady(visit)
    // The shell shows no such card during a session.
    if (isReady && isSessionLive && isBehindOthers()) return
    forget(visitId)
    if (isReady) void tell(visit)
  })
}

/** The clinician has clicked the shell's card. */
export function useOpenRequestedVisit() {
  const onRequest = useEffectEvent(useOpenVisit())
  useEffect(() => desktopBridge()?.onMainRequestOpenVisit((visitId) => onRequest(visitId)), [])
}
