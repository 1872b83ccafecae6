import { toast } from 'sonner'
import { createStore } from 'zustand/vanilla'
import { t } from '@/i18n'
import { GONE_TEMPLATE_TOAST, isTemplateGone } from '@/services/note-templates'
import { isServerTranscribedVisit, isTranscriptReady } from '@/services/visits/records'
import {
  isNoteGenerationInProgress,
  isNoteRefusedAsNotFound,
  NoteGenerationError,
  noteGenerationErrorKind,
} from './failures'
import { firstNoteFailure } from './first-note-failure'
import { showFurtherNoteFailure } from './further-note-failure'
import { createNoteRuns } from './note-run'
import type { NotePhase } from './note-status'
import { createNotePoll, hasNewNotes } from './poll-for-notes'
import { cachedVisit, rereadVisit } from './reread-visit'
import type { NoteRequest } from './stream-visit-note'
import { createStreamingText } from './streaming-text'

/**
 * Has the notes of one visit written while its page is open. The first note is waited for through every way in
 * which it may still arrive; one more note only reports what became of it. Each request has a number, so what an
 * older one brings changes nothing.
 */

const MOST_TRIES_BESIDE_OTHERS = 4
const POLL_ATTEMPTS = 6
const POLL_ATTEMPTS_ON_RETURN = 5

export interface NoteFormat {
  /** Null for a tailored note. */
  templateId: number | null
  templateName: string | null
}

export const TAILORED: NoteFormat = { templateId: null, templateName: null }

interface WriterState {
  phase: NotePhase
  /** The format that was asked for last. */
  requested?: NoteFormat
}

const IDLE: NotePhase = { name: 'idle' }

export function createVisitNoteWriter(visitId: number) {
  const store = createStore<WriterState>(() => ({ phase: IDLE }))
  const text = createStreamingText()
  const runs = createNoteRuns(text)
  const poll = createNotePoll(visitId)
  let latestRequest = 0
  let hasStartedByItself = false
  let isRecheckWanted = false
  let isRechecking = false

  const setPhase = (phase: NotePhase) => store.setState({ phase })
  const phaseName = () => store.getState().phase.name
  const noteCount = () => cachedVisit(visitId)?.notes.length ?? 0
  const hasGivenUp = () => phaseName() === 'failed' || phaseName() === 'stillGenerating'

  function settle(phase: NotePhase) {
    setPhase(phase)
    if (isRecheckWanted) void recheck()
  }

  /** A newer request takes over whatever this one would do. */
  function beginRequest(format: NoteFormat) {
    latestRequest += 1
    const request = latestRequest
    setPhase({ name: 'streaming' })
    return { run: runs.start(noteRequest(visitId, format)), isCurrent: () => request === latestRequest }
  }

  async function writeFirstNote(format: NoteFormat, triesLeft: number): Promise<void> {
    const { run, isCurrent } = beginRequest(format)
    const error: unknown = await run.then(
      () => undefined,
      (error: unknown) => error,
    )
    const isWithoutTemplate = await wasTemplateGone(error, format)
    if (!isCurrent()) return
    if (isWithoutTemplate) {
      toast.warning(t('postVisitNotes.templateGone.first'), GONE_TEMPLATE_TOAST)
      generate(TAILORED)
      return
    }
    const failure = error === undefined ? 'lookForNote' : firstNoteFailure(error, triesLeft)
    if (failure === 'nothingSaid') setPhase({ name: 'emptyTranscript' })
    else if (failure === 'failed') settle({ name: 'failed', kind: noteGenerationErrorKind(error) })
    else if (failure === 'waitForOther') {
      setPhase({ name: 'waiting' })
      const outcome = await poll.start(POLL_ATTEMPTS)
      if (!isCurrent() || outcome === 'cancelled') return
      if (outcome === 'found') setPhase(IDLE)
      else await writeFirstNote(format, triesLeft - 1)
    } else {
      const visit = noteCount() > 0 ? cachedVisit(visitId) : await rereadVisit(visitId)
      if (!isCurrent()) return
      if (noteCount() > 0) setPhase(IDLE)
      else if (failure === 'notReady' && visit && !isTranscriptReady(visit)) waitForTranscript()
      else settle({ name: isNoteGenerationInProgress(error) ? 'stillGenerating' : 'failed' })
    }
  }

  function waitForTranscript() {
    hasStartedByItself = false
    setPhase(IDLE)
  }

  async function writeFurtherNote(format: NoteFormat) {
    const before = noteCount()
    const { run, isCurrent } = beginRequest(format)
    // A note that is not there yet may be: the line can break before the visit is read again.
    const failure = await run.then(
      async () =>
        noteCount() <= before &&
        !(await hasNewNotes(visitId, before)) &&
        new NoteGenerationError('incomplete_stream'),
      (error: unknown) => error,
    )
    const isWithoutTemplate = await wasTemplateGone(failure, format)
    if (!isCurrent()) return
    if (isWithoutTemplate) toast.error(t('postVisitNotes.templateGone.further'))
    else if (failure && showFurtherNoteFailure(failure, format.templateName)) {
      void poll.start(POLL_ATTEMPTS, noteCount())
    }
    setPhase(IDLE)
  }

  function generate(format: NoteFormat) {
    store.setState({ requested: format })
    poll.cancel()
    void (noteCount() > 0 ? writeFurtherNote(format) : writeFirstNote(format, MOST_TRIES_BESIDE_OTHERS))
  }

  /** A note may have been stored while nobody looked. */
  async function recheck() {
    isRecheckWanted = phaseName() === 'streaming' || phaseName() === 'waiting'
    const isWorthIt = hasGivenUp() && noteCount() === 0 && cachedVisit(visitId)?.transcription.length
    if (document.hidden || !isWorthIt || isRechecking) return
    isRechecking = true
    const isFound = (await hasNewNotes(visitId)) || (await poll.start(POLL_ATTEMPTS_ON_RETURN)) === 'found'
    isRechecking = false
    if (isFound && hasGivenUp()) setPhase(IDLE)
  }

  return {
    store,
    streamingText: text,
    generate,
    /** Asked for by nobody: once, until the transcript is made anew. */
    startByItself(format: NoteFormat) {
      if (hasStartedByItself) return
      hasStartedByItself = true
      generate(format)
    },
    transcriptionStarted() {
      hasStartedByItself = false
      if (phaseName() === 'emptyTranscript') setPhase(IDLE)
    },
    /** Until the page goes away. */
    open() {
      const listening = new AbortController()
      const options = { signal: listening.signal }
      window.addEventListener('focus', () => void recheck(), options)
      document.addEventListener('visibilitychange', () => void recheck(), options)
      return () => {
        listening.abort()
        latestRequest += 1
        poll.cancel()
        runs.cancel('left_screen')
        hasStartedByItself = false
        setPhase(IDLE)
      }
    },
  }
}

const wasTemplateGone = async (error: unknown, { templateId }: NoteFormat) =>
  templateId !== null && isNoteRefusedAsNotFound(error) && (await isTemplateGone(templateId))

function noteRequest(visitId: number, { templateId }: NoteFormat): NoteRequest {
  const visit = cachedVisit(visitId)
  const isTranscriptStored = visit === undefined || isServerTranscribedVisit(visit)
  return {
    visitId,
    visitType: visit?.visitType ?? null,
    transcript: isTranscriptStored
      ? undefined
      : visit.transcription.map(({ speaker, text, timestamp }) => ({ speaker, text, timestamp })),
    ...(templateId === null ? { tailored: true } : { noteTemplateId: templateId }),
  }
}
