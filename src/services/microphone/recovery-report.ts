import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { tabStorage } from '@/utils/storage/local-storage'
import { onMicPermissionGranted } from './permission-memory'
import type { MicPermissionAction, MicPermissionCause } from './refusal-guidance'

/** Left by the page that reloaded itself to ask again for the microphone. */
const RELOADED_FOR_MIC_KEY = 'halvend:mic-recovery-reload'

/** Reports that the reload helped, once the microphone is granted. */
export const reportMicRecoveryAfterReload = () =>
  onMicPermissionGranted(() => {
    if (takeMarker()) track(ANALYTICS_EVENT.MIC_RECOVERED, { action: 'reload' })
  })

/** Makes the browser ask for the microphone again. */
export function reloadToAskForMic() {
  tabStorage.write(RELOADED_FOR_MIC_KEY, 'reload')
  location.reload()
}

function takeMarker() {
  const isMarked = tabStorage.read(RELOADED_FOR_MIC_KEY) !== null
  tabStorage.remove(RELOADED_FOR_MIC_KEY)
  return isMarked
}

/** Why the notice about a blocked microphone came up. */
export type MicNoticeTrigger = 'visit_opened' | 'start' | 'interrupted'

interface MicNotice {
  cause: MicPermissionCause
  action: MicPermissionAction
  trigger: MicNoticeTrigger
}

let shownNotices = 0
let isRecoveryReported = false

/** One report for all notices that follow each other. Call the returned function when the notice goes. */
export function reportMicNoticeShown(notice: MicNotice) {
  if (shownNotices === 0) {
    isRecoveryReported = false
    takeMarker()
    track(ANALYTICS_EVENT.MIC_BLOCKED_NOTICE_SHOWN, { ...notice })
  }
  shownNotices += 1
  // The notice that takes its place comes up before this runs.
  return () => queueMicrotask(() => (shownNotices -= 1))
}

export function reportMicRecovered(action: MicPermissionAction) {
  if (shownNotices === 0 || isRecoveryReported) return
  isRecoveryReported = true
  track(ANALYTICS_EVENT.MIC_RECOVERED, { action })
}
