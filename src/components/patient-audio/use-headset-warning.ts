import { useEffect } from 'react'
import { HEADSET_WARNING_MOMENT } from '@/config/analytics/values'
import { headsetLabelOf, useMicLabel } from '@/services/active-microphone'
import { dismissHeadsetWarning, useIsSpeakerMode, warnOfHeadset } from '@/services/patient-audio'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'

const { RUNNING, PAUSED, RECONNECTING, AUTO_RECONNECTING } = LIVE_TRANSCRIPTION_STATUS
const IN_SESSION = new Set<string>([RUNNING, PAUSED, RECONNECTING, AUTO_RECONNECTING])

/** For a patient who is heard through the loudspeakers: says so when the clinician puts a headset on. */
export function useHeadsetWarning() {
  const label = headsetLabelOf(useMicLabel())
  const headset = useIsSpeakerMode() ? label : null
  useEffect(() => {
    if (headset === null) return undefined
    if (IN_SESSION.has(transcriptionEngine.getStatus())) {
      warnOfHeadset(headset, HEADSET_WARNING_MOMENT.MID_SESSION)
    }
    return dismissHeadsetWarning
  }, [headset])
}
