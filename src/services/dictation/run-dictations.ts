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

const UNDER_WAY = 'dictation-under-way'

/**
 * Carries out what the shell decides of dictations: hears, has transcribed and tidied up, and hands the text back for
 * pasting. The shell waits for a text or a close before it starts another. Gives the function that ends it.
 */
export function runDictations(deps: DictationDeps) {
  const { shell, levels, memory, onPeak, onView } = deps
  let view = IDLE_VIEW
  let run: Run | null = null
  /** Grows with every start, so that a late result changes nothing of the next dictation. */
  let latest = 0
  let linger: ReturnType<typeof setTimeout> | undefined

  function show(next: Partial<DictationView>) {
    clearTimeout(linger)
    view = { ...IDLE_VIEW, ...next }
    onView(view)
  }

  function showForAWhile(next: Partial<DictationView>, atEnd = () => {}) {
    show(next)
    linger = setTimeout(() => {
      show(IDLE_VIEW)
      atEnd()
    }, DICTATE_RESULT_LINGER_MS)
  }

  /** Nothing of it is under way any more. */
  function takeRun() {
    const taken = run
    run = null
    levels.rest()
    return taken
  }

  function fail() {
    memory.removeItem(UNDER_WAY)
    showForAWhile({ state: DICTATE_STATE.ERROR }, shell.dictateClose)
  }

  function start({ language, source }: { language: DictateLanguage | null; source: DictationSource }) {
    latest += 1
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

  async function stop() {
    const stopped = takeRun()
    const number = latest
    const stoppedAtMs = Date.now()
    if (!stopped) {
      fail()
      return
    }
    show({ state: DICTATE_STATE.TRANSCRIBING, language: view.language })
    const dictation = await transcribe(stopped.session).catch(() => null)
    if (!dictation) {
      if (number === latest) fail()
      return
    }
    memory.removeItem(UNDER_WAY)
    const isCopied = await shell.dictatePaste(dictation.text)
    if (number === latest) {
      if (isCopied) showForAWhile({ state: DICTATE_STATE.DONE, language: dictation.language })
      else show(IDLE_VIEW)
    }
    deps.onCompleted({
      cleanupApplied: dictation.cleanupApplied,
      durationSeconds: Math.round((stoppedAtMs - stopped.startedAtMs) / 1_000),
      language: dictation.language,
      source: stopped.source,
    })
  }

  async function transcribe(session: DictateCaptureSession) {
    const { text, language, isWhole } = await session.stop()
    if (text === '') return null
    const cleaned = await deps.cleanUp(text, language)
    return { ...cleaned, language, text: isWhole ? cleaned.text : cleaned.text + OMISSION }
  }

  function abort({ reason }: { reason: 'cancelled' | 'dropped' }) {
    const aborted = takeRun()
    memory.removeItem(UNDER_WAY)
    // A key pressed by mistake ends a long dictation, too: the clinician has to see that its words are gone.
    const isNews = reason === 'cancelled' || aborted?.session.hasWords()
    aborted?.session.abort()
    if (isNews) showForAWhile({ state: DICTATE_STATE.CANCELLED })
    else show(IDLE_VIEW)
  }

  const endings = [
    shell.onDictateCaptureStart(start),
    shell.onDictateLatched((latchedHotkey) => show({ ...view, latchedHotkey })),
    shell.onDictateCaptureStop(() => void stop()),
    shell.onDictateCaptureAbort(abort),
    shell.onDictateBlocked((blockedReason) =>
      showForAWhile({ state: DICTATE_STATE.BLOCKED, blockedReason }, shell.dictateClose),
    ),
  ]
  onView(view)
  // The page was loaded anew in the middle, and what it had heard is lost. Or the shell waits for one that began before.
  if (memory.getItem(UNDER_WAY)) fail()
  else shell.dictateClose()

  return () => {
    clearTimeout(linger)
    endings.forEach((end) => end())
    run?.session.abort()
  }
}
