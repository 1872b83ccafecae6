/*
 * Shows a visit whose note is still on its way: the steps on top, and below them what suits the
 * stage. useProgress joins the stored status of the visit with the file that this page sends, and
 * the panel branches on the result. A stopped upload and a failed transcription each get a notice
 * with ways to go on; the other stages show the note so far or a skeleton. The notices don't set
 * the stage themselves: they start a request or an upload, and the panel follows when the visit or
 * the upload changes.
 */
import { useState, type ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { MessageNotice } from '@/components/kit/status/message-notice'
import { ReplaceAudioDialog } from '@/components/upload-audio/replace-audio-dialog'
import { ERROR_CODE } from '@/config/monitoring/error-reports'
import { useGoOnFromHere } from '@/hooks/use-go-on-from-here'
import { t } from '@/i18n'
import {
  cancelAudioFileUpload,
  FILE_UPLOAD_STATUS,
  resumeAudioFileUpload,
  type FileUpload,
} from '@/services/audio-upload'
import { openSupportChat } from '@/services/support-chat'
import {
  isAudioExpiredError,
  isUploadedVisit,
  TRANSCRIPTION_STATUS,
  useTranscribeAgain,
  useDeleteVisit,
  isPlannedVisitStatus,
  type VisitDetail,
} from '@/services/visits'
import { NoteSectionsSkeleton } from '../notes/note-skeleton'
import { personalNotesOf } from '../notes/personal-notes'
import { isUploadExpired } from './progress-view'
import { TranscriptionProgressSteps } from './transcription-progress-steps'
import { useProgress } from './use-progress'

type TranscriptionProgressPanelProps = {
  visit: VisitDetail
  /** Below the steps: the note as far as it is written. */
  children?: ReactNode
}

export function TranscriptionProgressPanel({ visit, children }: TranscriptionProgressPanelProps) {
  const { upload, view } = useProgress(visit)
  // The upload may also be one that has ended. The steps must measure only a running one, while
  // StoppedUpload needs the ended one to tell why it stopped.
  const sending = upload?.status === FILE_UPLOAD_STATUS.SENDING ? upload : null
  return (
    <div className="grid gap-8">
      <TranscriptionProgressSteps visit={visit} view={view} upload={sending} />
      {view.stage === 'uploadStopped' && <StoppedUpload visit={visit} upload={upload} />}
      {sending && isPlannedVisitStatus(visit.status) && <CancelUploadButton visit={visit} />}
      {view.stage === 'failed' && <FailedTranscription visit={visit} />}
      {view.stage !== 'uploadStopped' && view.stage !== 'failed' && (children ?? <NoteSectionsSkeleton />)}
    </div>
  )
}

/**
 * Picks one of four messages: interrupted if the upload can be resumed, cancelled or failed if it
 * ended on this page, and plainly stopped if this page knows of no upload.
 */
function StoppedUpload({ visit, upload }: { visit: VisitDetail; upload: FileUpload | null }) {
  // Both sides have to agree: the upload can go on from here, and the visit is still waiting for
  // its file. Once the visit has failed, only a new upload is offered.
  const canResume = upload?.canResume === true && visit.transcriptionStatus === TRANSCRIPTION_STATUS.Uploading
  const failed = upload?.status === FILE_UPLOAD_STATUS.CANCELLED ? 'uploadCancelled' : 'uploadFailed'
  const stopped = upload ? failed : 'uploadStopped'
  return (
    <MessageNotice
      action={
        <>
          {canResume && (
            <Button size="sm" onClick={() => resumeAudioFileUpload(visit.id)}>
              {t('visitNote.transcriptionProgress.resumeUpload')}
            </Button>
          )}
          <ReplaceAudioDialog
            size="sm"
            variant="secondary"
            visitId={visit.id}
            label={t(`visitNote.transcriptionProgress.${canResume ? 'uploadDifferent' : 'uploadAgain'}`)}
          />
        </>
      }
    >
      {t(`visitNote.transcriptionProgress.${canResume ? 'uploadInterrupted' : stopped}`)}
    </MessageNotice>
  )
}

/** The session was only made for the file, and goes with it, unless the clinician has written something in it. */
function CancelUploadButton({ visit }: { visit: VisitDetail }) {
  const fromHere = useGoOnFromHere()
  const { mutateAsync: deleteVisit, isPending } = useDeleteVisit()
  function cancel() {
    // The clinician's own notes would be deleted with the visit, so here only the transfer is
    // cancelled. The visit stays, and if its status is still Uploading the panel then shows the
    // upload as cancelled.
    if (personalNotesOf(visit)) {
      cancelAudioFileUpload(visit.id)
      return
    }
    // Called at the click and not in the callback, so that it can take note of this moment rather
    // than of the end of the request.
    const goOn = fromHere()
    // The error handler is the second argument of then, so it answers only for the deletion: an
    // error thrown by goOn isn't reported as a failed request.
    deleteVisit(visit.id).then(
      () => goOn({ to: '/' }),
      () => notifyToast('error', t('common.requestError')),
    )
  }
  return (
    <Button
      variant="secondary"
      size="sm"
      className="justify-self-start"
      isLoading={isPending}
      onClick={cancel}
    >
      {t('visitNote.transcriptionProgress.cancelUpload')}
    </Button>
  )
}

function FailedTranscription({ visit }: { visit: VisitDetail }) {
  // Set when a retry is refused because the audio is gone. The retry button then stays away for as
  // long as this notice is mounted.
  const [isRefusedAsExpired, setRefusedAsExpired] = useState(false)
  // Date.now is passed as the initialiser, so the clock is read once, on mount. A file that passes
  // the limit while the page is open keeps its retry button until the backend refuses it.
  const [openedAt] = useState(Date.now)
  const { mutate: transcribeAgain, isPending } = useTranscribeAgain({
    onError: (error) => {
      // Any other error leaves the button in place for another try.
      if (isAudioExpiredError(error)) setRefusedAsExpired(true)
      else notifyToast('error', t('common.requestError'))
    },
  })
  const isExpired = isRefusedAsExpired || isUploadExpired(visit, openedAt)
  // Expired goes first, as it also takes the retry away. An uploaded visit can still get a new
  // file then, while a recorded one is left with the message and the support line.
  const reason = isExpired ? 'expired' : isUploadedVisit(visit) ? 'failedUpload' : 'failed'
  return (
    <div className="grid gap-3">
      <MessageNotice
        action={
          <>
            {!isExpired && (
              <Button
                size="sm"
                variant="secondary"
                isLoading={isPending}
                onClick={() => transcribeAgain(visit.id)}
              >
                {t('visitNote.transcriptionProgress.retry')}
              </Button>
            )}
            {isUploadedVisit(visit) && (
              <ReplaceAudioDialog
                size="sm"
                variant="secondary"
                visitId={visit.id}
                label={t(`visitNote.transcriptionProgress.${isExpired ? 'uploadAgain' : 'uploadDifferent'}`)}
              />
            )}
          </>
        }
      >
        {t(`visitNote.transcriptionProgress.${reason}`)}
      </MessageNotice>
      <SupportCodeLine code={isExpired ? ERROR_CODE.RECORDING_EXPIRED : ERROR_CODE.TRANSCRIPTION_FAILED} />
    </div>
  )
}

/**
 * The click handler is wrapped so that openSupportChat doesn't receive the click event as an
 * argument.
 */
const SupportCodeLine = ({ code }: { code: string }) => (
  <p className="flex flex-wrap items-center gap-x-3 text-sm text-base-foreground-placeholder">
    {t('visitNote.transcriptionProgress.supportCode', { code })}
    <Button variant="tertiary" size="inline" className="min-w-0 px-0" onClick={() => openSupportChat()}>
      {t('micSetup.contactSupport')}
    </Button>
  </p>
)
