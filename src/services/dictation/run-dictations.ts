import type { DictateCaptureSession } from '@/services/transcription'
import type { DictationSource } from '@desktop/analytics-source'
import type { DesktopBridge } from '@desktop/bridge'
import type { DictateLanguage } from '@desktop/bridge-records'
import { DICTATE_STATE } from '@desktop/dictate-defaults'
import type { createAudioLevelSender } from './audio-level-sender'
import type { applyDictateCleanup } from './dictated-text'
import { type DictationView, IDLE_VIEW } from './dictation-view'

/** A result, or a reason, is shown for so long. */
const DICTATE_RESULT_LINGER_MS = 4_000
/** Where some of the dictation has no words, as in any quotation. */
const OMISSION = ' […]'

export interface DictationDeps {
  shell: Pick<
    DesktopBridge,
    | 'dictateClose'
    | 'dictatePaste'
    | 'onDictateBlocked'
    | 'onDictateCaptureAbort'
    | 'onDictateCaptureStart'
    | 'onDictateCaptureStop'
    | 'onDictateLatched'
  >
  startCapture: (
    language: DictateLanguage | null,
    onLevel: (peak: number, level: number) => void,
  ) => DictateCaptureSession
  cleanUp: typeof applyDictateCleanup
  levels: ReturnType<typeof createAudioLevelSender>
  /** The loudest sample of the latest piece of sound. */
  onPeak: (peak: number) => void
  onView: (view: DictationView) => void
  onCompleted: (facts: CompletedDictation) => void
  /** Outlives a reload of the page. */
  memory: Pick<Storage, 'getItem' | 'removeItem' | 'setItem'>
}

export interface CompletedDictation {
  cleanupApplied: boolean
  durationSeconds: number
  language: DictateLanguage | null
  source: DictationSource
}

interface Run {
  session: DictateCaptureSession
  source: DictationSource
  startedAtMs: number
}

/** What became of one. The clinician gives a text up that the clipboard does not take. */
type Ending = 'pasted' | 'given up' | 'lost'

const UNDER_WAY = 'dictation-under-way'

/**
 * Carries out what the shell decides of dictations: hears, has transcribed and tidied up, and hands the text back for
 * pasting. The next may be heard while earlier ones are written. Gives the function that ends it.
 */
export function runDictations(deps: DictationDeps) {
  const { shell, levels, memory, onPeak, onView } = deps
  let view = IDLE_VIEW
  let run: Run | null = null
  /** Texts that are still being written. */
  let unwritten = 0
  let isAnyLost = false
  let handedOver = Promise.resolve()
  let linger: ReturnType<typeof setTimeout> | undefined

  function show(next: Partial<DictationView>) {
    clearTimeout(linger)
    view = { ...IDLE_VIEW, ...next }
    onView(view)
  }

  function showForAWhile(next: Partial<DictationView>, atEnd = () => {}) {
    show(next)
    linger = setTimeout(() => {
      rest()
      atEnd()
    }, DICTATE_RESULT_LINGER_MS)
  }

  /** Gives the run, of which nothing is under way any more. */
  function takeRun() {
    const taken = run
    run = null
    levels.rest()
    return taken
  }

  /** Without anything else to show. */
  const rest = () => show(unwritten > 0 ? { state: DICTATE_STATE.TRANSCRIBING } : IDLE_VIEW)

  /** What was said last shows how it went, also with those before. */
  function finish(ending: Ending, language: DictateLanguage | null = null) {
    isAnyLost ||= ending === 'lost'
    if (run || unwritten > 0) return
    memory.removeItem(UNDER_WAY)
    // The reason why a later press did nothing is still to be read.
    if (view.state === DICTATE_STATE.BLOCKED && !isAnyLost) return
    if (isAnyLost) showForAWhile({ state: DICTATE_STATE.ERROR }, shell.dictateClose)
    else if (ending === 'pasted') showForAWhile({ state: DICTATE_STATE.DONE, language })
    else rest()
    isAnyLost = false
  }

  function start({ language, source }: { language: DictateLanguage | null; source: DictationSource }) {
    memory.setItem(UNDER_WAY, source)
    onPeak(0)
    levels.rest()
    const session = deps.startCapture(language, (peak, level) => {
      onPeak(peak)
      levels.send(level)
    })
    run = { session, source, startedAtMs: Date.now() }
    show({ state: DICTATE_STATE.LISTENING, language })
  }

  function stop() {
    const stopped = takeRun()
    if (!stopped) {
      finish('lost')
      return
    }
    const { session, source, startedAtMs } = stopped
    const durationSeconds = Math.round((Date.now() - startedAtMs) / 1_000)
    unwritten += 1
    show({ state: DICTATE_STATE.TRANSCRIBING, language: view.language })
    const written = transcribe(session).catch(() => null)
    // In the order of speech, however long each takes to write.
    handedOver = handedOver.then(async () => handOver(await written, { source, durationSeconds }))
  }

  async function handOver(
    dictation: Awaited<ReturnType<typeof transcribe>>,
    facts: Pick<CompletedDictation, 'source' | 'durationSeconds'>,
  ) {
    const ending = dictation ? await paste(dictation.text) : 'lost'
    unwritten -= 1
    finish(ending, dictation?.language)
    if (dictation && ending !== 'lost') {
      deps.onCompleted({ cleanupApplied: dictation.cleanupApplied, language: dictation.language, ...facts })
    }
  }

  const paste = (text: string): Promise<Ending> =>
    shell.dictatePaste(text).then(
      (isCopied) => (isCopied ? 'pasted' : 'given up'),
      () => 'lost',
    )

  async function transcribe(session: DictateCaptureSession) {
    const { text, language, isWhole } = await session.stop()
    if (text === '') return null
    const cleaned = await deps.cleanUp(text, language)
    return { ...cleaned, language, text: isWhole ? cleaned.text : cleaned.text + OMISSION }
  }

  function abort({ reason }: { reason: 'cancelled' | 'dropped' }) {
    const aborted = takeRun()
    // A key pressed by mistake ends a long dictation, too: the clinician has to see that its words are gone.
    const isNews = reason === 'cancelled' || aborted?.session.hasWords()
    aborted?.session.abort()
    if (unwritten === 0) memory.removeItem(UNDER_WAY)
    // One before it was lost while this one was heard: nobody has read that yet.
    if (unwritten === 0 && isAnyLost) finish('lost')
    else if (isNews) showForAWhile({ state: DICTATE_STATE.CANCELLED })
    else rest()
  }

  const endings = [
    shell.onDictateCaptureStart(start),
    shell.onDictateLatched((latchedHotkey) => show({ ...view, latchedHotkey })),
    shell.onDictateCaptureStop(stop),
    shell.onDictateCaptureAbort(abort),
    shell.onDictateBlocked((blockedReason) =>
      showForAWhile({ state: DICTATE_STATE.BLOCKED, blockedReason }, shell.dictateClose),
    ),
  ]
  onView(view)
  // The page was loaded anew in the middle, and what it had heard is lost. Or the shell waits for one that began before.
  if (memory.getItem(UNDER_WAY)) finish('lost')
  else shell.dictateClose()

  return () => {
    clearTimeout(linger)
    endings.forEach((end) => end())
    run?.session.abort()
  }
}
