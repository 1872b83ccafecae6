import { isNoteGenerationInProgress, NoteGenerationError } from './failures'
import { cachedVisit, rereadVisit } from './reread-visit'
import { reportRun, type CancelReason } from './run-reports'
import { streamVisitNote, type NoteRequest } from './stream-visit-note'
import type { WritableStreamingText } from './streaming-text'

/** A stream that says nothing for this long is given up. */
const SILENCE_LIMIT_MS = 300_000

/** Has notes written one at a time: a new run ends the one before. */
export function createNoteRuns(text: WritableStreamingText) {
  let cancelReason: CancelReason = 'restarted'
  let current = new AbortController()

  const cancel = (reason: CancelReason) => {
    cancelReason = reason
    current.abort()
  }

  return {
    cancel,
    /** Done when the run has ended, also when it was cancelled. */
    async start(request: NoteRequest): Promise<void> {
      cancel('restarted')
      const run = new AbortController()
      current = run
      const { visitId, noteTemplateId: templateId = null } = request
      const report = reportRun({ visitId, templateId, visit: cachedVisit(visitId) })
      text.clear()

      let noteId: number | null = null
      let failure: NoteGenerationError | undefined
      const silence = createSilenceLimit(run)
      try {
        const handlers = {
          onOpen: report.opened,
          onToken: (token: string) => {
            silence.postpone()
            if (run === current) text.append(token)
          },
          onPersisted: (id: number) => {
            noteId = id
          },
          onError: (message: string, code = 'stream_server_error') => {
            failure = new NoteGenerationError(code, message)
          },
        }
        await streamVisitNote(request, handlers, run.signal)
        if (failure) throw failure
      } catch (error) {
        const timeout: unknown = run.signal.reason
        const hasTimedOut = timeout instanceof NoteGenerationError
        if (run.signal.aborted && !hasTimedOut) {
          void report.cancelled(cancelReason)
          return
        }
        const cause = hasTimedOut ? timeout : error
        if (run === current && !isNoteGenerationInProgress(cause)) void report.failed(cause)
        throw cause
      } finally {
        silence.end()
      }
      if (run === current) void report.completed(noteId, await rereadVisit(visitId))
    },
  }
}

function createSilenceLimit(run: AbortController) {
  let timer: ReturnType<typeof setTimeout>
  const arm = () => {
    timer = setTimeout(() => run.abort(new NoteGenerationError('timeout')), SILENCE_LIMIT_MS)
  }
  const end = () => clearTimeout(timer)
  arm()
  return {
    end,
    postpone() {
      end()
      arm()
    },
  }
}
