import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { VISIT_NOTE_STATUS, type VisitNote } from '@/services/notes'
import {
  isAddedRecordingVisit,
  isLiveVisitStatus,
  isServerTranscribedVisit,
  type VisitDetail,
} from '@/services/visits'
import { TranscriptionProgressPanel } from '../progress/transcription-progress-panel'
import { NoteSkeleton } from './note-skeleton'
import { NoteStateCard } from './note-state-card'
import { OpenSessionCard } from './open-session-card'
import { StreamingNotePreview } from './streaming-note-preview'

type PendingNoteProps = { visit: VisitDetail; visitNote: VisitNote; isRecorder: boolean }

/** A note that is on its way, or did not arrive. */
export function PendingNote({ visit, visitNote, isRecorder }: PendingNoteProps) {
  const progress = <TranscriptionProgressPanel visit={visit} />
  switch (visitNote.status) {
    case VISIT_NOTE_STATUS.STREAMING: {
      const preview = (
        <StreamingNotePreview text={visitNote.streamingText} isTailored={visitNote.pendingNote.isTailored} />
      )
      return isServerTranscribedVisit(visit) ? (
        <TranscriptionProgressPanel visit={visit}>{preview}</TranscriptionProgressPanel>
      ) : (
        preview
      )
    }
    case VISIT_NOTE_STATUS.WAITING:
      if (isLiveVisitStatus(visit.status)) return <OpenSessionCard visit={visit} isRecorder={isRecorder} />
      return isServerTranscribedVisit(visit) ? progress : <NoteSkeleton />
    case VISIT_NOTE_STATUS.TRANSCRIBING:
      return progress
    case VISIT_NOTE_STATUS.TRANSCRIPTION_FAILED:
      // The banner above says it.
      return isAddedRecordingVisit(visit) ? null : progress
    case VISIT_NOTE_STATUS.STILL_GENERATING:
      return (
        <NoteStateCard
          icon={Icons.Clock}
          title={t('visitNote.stillGenerating.title')}
          description={t('visitNote.stillGenerating.description')}
          actions={
            <Button size="sm" onClick={visitNote.retry}>
              {t('visitNote.stillGenerating.checkAgain')}
            </Button>
          }
        />
      )
    case VISIT_NOTE_STATUS.FAILED:
      return (
        <NoteStateCard
          tone="danger"
          icon={Icons.AlertCircle}
          title={t('visitNote.generationError.title')}
          description={visitNote.errorDescription ?? t('visitNote.generationError.description')}
          actions={
            visitNote.canRetry && (
              <Button size="sm" onClick={visitNote.retry}>
                {t('visitNote.retry')}
              </Button>
            )
          }
        />
      )
    case VISIT_NOTE_STATUS.NO_NOTES:
    case VISIT_NOTE_STATUS.EMPTY:
    case VISIT_NOTE_STATUS.DONE:
      return null
  }
}
