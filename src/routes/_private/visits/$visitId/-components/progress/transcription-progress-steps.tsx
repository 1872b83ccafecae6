/*
 * Draws the three steps of a transcription, with a moving bar while one of them runs. RunningSteps
 * feeds the elapsed time, and the bytes sent where this page uploads the file, into
 * estimateProgress, and useShownProgress smooths the result before it is rounded. It is keyed by
 * stage, so its start time, first byte count and shown value are dropped when the stage changes.
 * Without a running step a plain card is drawn.
 */
import { useState } from 'react'
import { PlanCard, type PlanItem } from '@/components/kit/status/plan-card'
import { useIsOnline } from '@/hooks/use-is-online'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import type { FileUpload } from '@/services/audio-upload'
import { isUploadedVisit, type VisitDetail } from '@/services/visits'
import {
  estimateProgress,
  expectedStepsMs,
  measureUpload,
  nextShownProgress,
  slowAfterMs,
  type SentBytes,
} from './estimate'
import type { ProgressView } from './progress-view'

const TICK_MS = 1_000
const MINUTE_MS = 60_000

type TranscriptionProgressStepsProps = {
  visit: VisitDetail
  view: ProgressView
  /** The file that this page sends for the visit. */
  upload: FileUpload | null
}

/** The way from the recording to the note. */
export const TranscriptionProgressSteps = (props: TranscriptionProgressStepsProps) =>
  props.view.steps.includes('in_progress') ? (
    <RunningSteps key={props.view.stage} {...props} />
  ) : (
    <PlanCard
      orientation="horizontal"
      title={t('visitNote.transcriptionProgress.title')}
      items={planItems(props)}
    />
  )

/** Begins anew with each stage. */
function RunningSteps({ visit, view, upload }: TranscriptionProgressStepsProps) {
  const now = useNow(TICK_MS).getTime()
  // Keeps the time of the stage's first render while now moves on. The slow texts count from here,
  // so a page that is opened late doesn't complain at once.
  const [seenAt] = useState(now)
  const isOnline = useIsOnline()
  const estimate = estimateProgress({
    stepIndex: view.steps.indexOf('in_progress'),
    elapsedMs: now - startOfStage(visit, view, seenAt),
    expectedMs: expectedStepsMs(visit.duration),
    measured: useMeasuredUpload(upload, now),
  })
  // Rounded once for the bar and its label, so that they agree. With the estimate capped at 0.99
  // it stays at 99 or less.
  const percent = Math.round(useShownProgress(now, estimate.value) * 100)
  const timeLeft = timeLeftText(estimate)
  // Being offline goes first, but only while the backend is waited for. The sent percentage comes
  // before the slow text, so a slow upload is mentioned only if this page isn't the one sending.
  const detail =
    view.isWaiting && !isOnline
      ? t('visitNote.transcriptionProgress.offline')
      : (sentText(upload, view) ?? slowText(visit, view, now - seenAt))
  return (
    <PlanCard
      orientation="horizontal"
      title={t('visitNote.transcriptionProgress.title')}
      progress={{
        value: percent / 100,
        label: timeLeft
          ? t('visitNote.transcriptionProgress.progressSummary', { timeLeft, percent })
          : t('visitNote.transcriptionProgress.percent', { percent }),
        valueText: timeLeft ?? t('visitNote.transcriptionProgress.percent', { percent }),
      }}
      items={planItems({ visit, view, upload, detail })}
    />
  )
}

/**
 * The backend changed the visit when it began, maybe long before this page was opened. The note is written while the
 * page is.
 */
function startOfStage({ updatedAt }: VisitDetail, { isWaiting }: ProgressView, seenAt: number) {
  const changedAt = Date.parse(updatedAt)
  // With a device clock two minutes behind, a change made just now lies ahead of seenAt. The
  // smaller value lets the step count from seenAt instead of standing at zero for those two
  // minutes.
  return isWaiting && !Number.isNaN(changedAt) ? Math.min(changedAt, seenAt) : seenAt
}

/** Measured from the moment when the page was opened. */
function useMeasuredUpload(upload: FileUpload | null, now: number) {
  const [first, setFirst] = useState<SentBytes | null>(null)
  if (!upload) return undefined
  const current = { at: now, sentBytes: upload.sentBytes }
  // Setting state during rendering makes React render again at once, and the check ends that after
  // one round. Until then the upload is compared with itself, which shows no growth and so gives
  // no remaining time.
  if (!first) setFirst(current)
  // With 10 MB of 100 sent at first and 30 MB after 20 seconds, the 20 MB in between set the pace:
  // the other 70 MB take 70 seconds. The first 10 MB count for the fraction but not for the pace.
  return measureUpload(first ?? current, current, upload.totalBytes)
}

function sentText(upload: FileUpload | null, { stage }: ProgressView) {
  if (!upload || stage !== 'upload') return undefined
  // Rounded down, so that 100 appears only when all bytes are sent.
  const percent = Math.floor((upload.sentBytes / Math.max(upload.totalBytes, 1)) * 100)
  return t('visitNote.transcriptionProgress.uploadPercent', { percent })
}

function useShownProgress(now: number, estimated: number) {
  // Starts at the estimate itself, so a page that is opened late doesn't climb from zero.
  const [shown, setShown] = useState({ at: now, value: estimated })
  // Moves on once per tick: the render that this causes finds the same time and stops. From 0.40
  // to a steady estimate of 0.90 it takes 17 ticks.
  if (shown.at !== now) setShown({ at: now, value: nextShownProgress(shown.value, estimated) })
  return shown.value
}

function timeLeftText({ isOverdue, remainingMs }: ReturnType<typeof estimateProgress>) {
  // Has to come first: an overdue step still has the time of the later steps in remainingMs, which
  // would read as an ordinary time left.
  if (isOverdue) return t('visitNote.transcriptionProgress.timeLeft.overdue')
  if (remainingMs === null) return undefined
  if (remainingMs < MINUTE_MS) return t('visitNote.transcriptionProgress.timeLeft.underMinute')
  // Rounded up, so 61,000 ms are given as 2 minutes.
  const minutes = Math.ceil(remainingMs / MINUTE_MS)
  return t('visitNote.transcriptionProgress.timeLeft.minutes', { minutes })
}

function slowText({ duration }: VisitDetail, { stage }: ProgressView, shownMs: number) {
  if (stage === 'upload' && shownMs >= slowAfterMs(stage, duration)) {
    return t('visitNote.transcriptionProgress.slowUpload')
  }
  if (stage === 'transcribe' && shownMs >= slowAfterMs(stage, duration)) {
    return t('visitNote.transcriptionProgress.slowTranscription')
  }
  // Writing the note gets no such text, however long it takes.
  return undefined
}

function planItems({
  visit,
  view: { steps },
  detail,
}: TranscriptionProgressStepsProps & { detail?: string }): PlanItem[] {
  // Joined with the steps by index, so the order must be that of ProgressView.
  const labels = [isUploadedVisit(visit) ? 'uploadFile' : 'upload', 'transcribe', 'writeNote'] as const
  return steps.map((status, index) => ({
    status,
    label: t(`visitNote.transcriptionProgress.steps.${labels[index] ?? 'writeNote'}`),
    detail: status === 'in_progress' ? detail : undefined,
  }))
}
