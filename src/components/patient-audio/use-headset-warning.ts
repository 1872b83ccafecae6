import { useEffect, useEffectEvent, useRef } from 'react'
import { HEADSET_WARNING_MOMENT } from '@/config/analytics/values'
import { headsetLabelOf, useMicLabel } from '@/services/active-microphone'
import { useLiveVisitStore } from '@/services/live-session'
import { dismissHeadsetWarning, useIsSpeakerMode, warnOfHeadset } from '@/services/patient-audio'
import { LIVE_TRANSCRIPTION_STATUS } from '@/services/transcription/records'

const { RUNNING, PAUSED, RECONNECTING, AUTO_RECONNECTING } = LIVE_TRANSCRIPTION_STATUS
const IN_SESSION = new Set<string>([RUNNING, PAUSED, RECONNECTING, AUTO_RECONNECTING])

/** For a patient who is heard through the loudspeakers: says so when the clinician puts a headset on. */
export function useHeadsetWarning() {
  const headset = headsetLabelOf(useMicLabel())
  const isSpeakerMode = useIsSpeakerMode()
  const isInSession = useLiveVisitStore((live) => IN_SESSION.has(live.transcriptionStatus))

  // A headset that is worn at the start has been warned of before.
  const toldOf = useRef<string | null>(null)
  const begin = useEffectEvent(() => void (toldOf.current = headset))
  useEffect(() => {
    if (!isSpeakerMode) return undefined
    begin()
    return dismissHeadsetWarning
  }, [isSpeakerMode])

  useEffect(() => {
    if (!isSpeakerMode || !isInSession || headset === toldOf.current) return
    toldOf.current = headset
    if (headset === null) dismissHeadsetWarning()
    else warnOfHeadset(headset, HEADSET_WARNING_MOMENT.MID_SESSION)
  }, [isSpeakerMode, isInSession, headset])
}
