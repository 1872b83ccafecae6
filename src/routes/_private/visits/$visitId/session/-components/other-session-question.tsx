import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { toast } from 'sonner'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { t } from '@/i18n'
import {
  ACTIVE_SESSION_CONFIRM_COPY,
  areLastWordsLate,
  endWithoutLastWords,
  useCompleteVisit,
  useCompletionInProgress,
  useHasLiveVisit,
  useIsEndLate,
  useLiveVisitId,
  type StartIntent,
} from '@/services/live-session'
import { isPlannedVisitStatus, VISIT_STOP_REASON, type VisitDetail } from '@/services/visits'
import { SessionSkeleton } from './session-skeleton'

/** Another visit is still open: it is saved and closed before this one, or this one is left again. */
export function OtherSessionQuestion({ visit }: { visit: VisitDetail }) {
  const otherVisitId = useLiveVisitId()
  const isOtherEnding = useCompletionInProgress()
  const isOtherOpen = useHasLiveVisit()
  const isEndLate = useIsEndLate()
  const [isConfirming, setConfirming] = useState(false)
  const completeVisit = useCompleteVisit()
  const navigate = useNavigate()
  const intent: StartIntent = isPlannedVisitStatus(visit.status) ? 'start' : 'resume'

  async function closeOther(visitId: number) {
    const sayFailed = () => toast.error(t(ACTIVE_SESSION_CONFIRM_COPY[intent].saveFailed))
    setConfirming(true)
    if (isOtherEnding) await endWithoutLastWords().catch(sayFailed)
    else {
      completeVisit({ visitId, stopReason: VISIT_STOP_REASON.Replaced }).catch(sayFailed)
      // Then it goes on by itself, and the question is whether to wait for them.
      await areLastWordsLate()
    }
    setConfirming(false)
  }

  return (
    <>
      <SessionSkeleton />
      {otherVisitId !== null && (
        <ActiveSessionConfirmDialog
          intent={intent}
          isEnding={isOtherEnding}
          // An end that already runs needs no answer, unless it takes long.
          open={isConfirming || (isOtherOpen && (!isOtherEnding || isEndLate))}
          isConfirming={isConfirming}
          onConfirm={() => closeOther(otherVisitId)}
          onCancel={() =>
            void navigate({
              to: '/visits/$visitId/session',
              params: { visitId: String(otherVisitId) },
              replace: true,
            })
          }
        />
      )}
    </>
  )
}
