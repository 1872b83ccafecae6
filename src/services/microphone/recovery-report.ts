import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics-events'
import { onMicPermissionGranted } from './permission-memory'

/** Left by the page that reloaded itself to ask again for the microphone. */
const RELOADED_FOR_MIC_KEY = 'halvend:mic-recovery-reload'

/** Reports that the reload helped, once the microphone is granted. */
export const reportMicRecoveryAfterReload = () =>
  onMicPermissionGranted(() => {
    if (takeMarker()) track(ANALYTICS_EVENT.MIC_RECOVERED, { action: 'reload' })
  })

function takeMarker() {
  try {
    const isMarked = sessionStorage.getItem(RELOADED_FOR_MIC_KEY) !== null
    sessionStorage.removeItem(RELOADED_FOR_MIC_KEY)
    return isMarked
  } catch {
    return false
  }
}
