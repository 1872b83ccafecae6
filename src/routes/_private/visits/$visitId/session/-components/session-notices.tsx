import { UnaskedDialogs } from '@/components/kit/overlays/unasked-dialogs'
import { useLiveVisitStore } from '@/services/live-session'
import { MissingWordsNotice } from '@/components/visit/missing-words-notice'
import { lastMicPermissionCause } from '@/services/microphone'
import { INTERRUPTION_REASON, isCallVisit, type VisitDetail } from '@/services/visits'
import type { SessionView } from '../-session/session-view'
import { INTERRUPTION_NOTICE_ID, useFocusAfterInterruption } from '../-session/interruption-focus'
import { useMicBlockedState } from '../-session/use-mic-blocked-state'
import { useSignalAcknowledgement } from '../-session/use-signal-acknowledgement'
import { InterruptionBanner, InterruptionDialog } from './interruption/interruption-notices'
import { MicAllowedBanner, MicBlockedBanner, MicBlockedDialog } from './microphone/mic-blocked-notices'
import { PausedBanner } from './paused-banner'
import { SlowConnectionBanner } from './slow-connection-banner'
import { UploadPendingBanner } from './upload-pending-banner'

type SessionNoticesProps = {
  visit: VisitDetail
  view: SessionView
  isTranscriptLate: boolean
  onStart: () => Promise<void>
  onResume: () => Promise<void>
}

/** What stands between the clinician and a recording, each with its way out. */
export function SessionNotices(props: SessionNoticesProps) {
  const { view } = props
  return (
    <div className="grid gap-3 empty:hidden">
      {view.interruption ? (
        <Interruption {...props} cause={view.interruption} />
      ) : (
        <BlockedMicrophone {...props} />
      )}
      <MissingWordsNotice visitId={props.visit.id} />
      {props.isTranscriptLate && view.isRecording && <SlowConnectionBanner />}
      <UploadPendingBanner isOffline={view.isRecordingOffline} isRecording={view.isRecording} />
    </div>
  )
}

type InterruptionProps = SessionNoticesProps & {
  cause: NonNullable<SessionView['interruption']>
}

/** First a dialog, for it must not go unnoticed; after "Got it" a banner. */
function Interruption({ view, cause, onResume }: InterruptionProps) {
  const { isAcknowledged, acknowledge } = useSignalAcknowledgement()
  useFocusAfterInterruption()
  const { isAudioKept, isPlayPauseDisabled: isResumeDisabled } = view
  const notice = { cause, isAudioKept, isResumeDisabled, onResume }
  const recovery = {
    cause: lastMicPermissionCause(),
    trigger: 'interrupted',
    onAllowed: onResume,
    onContinue: onResume,
  } as const

  return (
    <div id={INTERRUPTION_NOTICE_ID} tabIndex={-1} className="rounded-xl focus-ring">
      {view.isMicDeniedByBrowser && isAcknowledged ? (
        <MicBlockedBanner
          {...recovery}
          variant="error"
          continuation="resume"
          manualContinuation="resume"
          continuesOnGrant
        />
      ) : (
        <InterruptionBanner {...notice} />
      )}
      {!isAcknowledged && (
        <UnaskedDialogs>
          {view.isMicDeniedByBrowser ? (
            <MicBlockedDialog {...recovery} onAcknowledge={acknowledge} />
          ) : (
            <InterruptionDialog {...notice} onAcknowledge={acknowledge} />
          )}
        </UnaskedDialogs>
      )}
    </div>
  )
}

/** Before a start or a resume: the browser would refuse the microphone. */
function BlockedMicrophone({ visit, view, onStart, onResume }: SessionNoticesProps) {
  const hasOpenMicDenial = useLiveVisitStore((live) => {
    const last = live.recordingInterruptions.at(-1)
    return last?.resumedAt === null && last.reason === INTERRUPTION_REASON.MIC_PERMISSION_DENIED
  })
  const { cause, isReady, handleAllowed, handleManualContinue, ...notice } = useMicBlockedState({
    visitId: visit.id,
    isPending: view.isPending,
    isPaused: view.isPaused,
    isTelehealth: isCallVisit(visit),
    hasOpenMicDenial,
    onContinue: view.isPending ? onStart : onResume,
  })
  if (isReady) return <MicAllowedBanner />
  if (!cause) return <PausedBanner {...view} onResume={onResume} />
  return (
    <MicBlockedBanner {...notice} cause={cause} onAllowed={handleAllowed} onContinue={handleManualContinue} />
  )
}
