import { isPlannedVisitStatus } from '@/services/visits'
import { hearWord, leaveAllDevices, onDevice, refusedLines, takeOtherDevice } from './devices'
import { browser, WORD_MS } from './fake-browser'
import { speech } from './fake-speech-service'
import { answerRequest, backend, wordsOf } from './fake-visits'
import { HAPPENINGS, healEverything } from './happenings'
import type { Step } from './random-plan'
import { ordinaryTalk } from './talk'

const live = () => onDevice((page) => page.live())
const screen = () => onDevice((page) => page.screen())

/** Two starts at once may end in either. */
const VISITS = [1, 2]
/** A lost microphone is sought for ten seconds before the screen says so. */
const LONGEST_SEARCH_MS = 11_000

/** Of the words that were saved, those that have a speaker, and those that have the wrong one. */
interface Named {
  saved: number
  named: number
  misnamed: number
}

/**
 * Plays a session in which all this happens, ends it, and compares what was said with what is saved. Who said it is
 * counted, for nobody knows a voice by a single word.
 */
export async function runSession(plan: Step[], pipeline: 'realtime' | 'prerecorded', named?: Named) {
  const { clock } = browser
  const problems = new Set<string>()
  /** What the screen promised for each word, in the order of speech. */
  const said: { word: number; visitId: number | null; isKept: boolean | null }[] = []
  let unheardMs = 0
  const nextVoice = ordinaryTalk(plan[0]?.words ?? 0)

  async function say(count: number) {
    for (let index = 0; index < count; index += 1) {
      const voice = nextVoice()
      const word = voice === null ? 0 : said.length + 101
      if (voice !== null) speech.voices.set(word, voice)
      const shown = screen()
      const isHeard = hearWord(word)
      const isPromised = shown === 'recording' || shown === 'audio is kept'
      const isKept = shown === 'connecting' || !isHeard ? null : isPromised
      if (word > 0) said.push({ word, visitId: live().visitId, isKept })
      if (!browser.window.late) unheardMs = isPromised && !isHeard ? unheardMs + WORD_MS : 0
      if (unheardMs > LONGEST_SEARCH_MS) problems.add(`"${shown}" without a microphone`)
      if (browser.window.late) clock.sleep(WORD_MS)
      else await clock.advance(WORD_MS)
    }
  }

  async function waitFor(isDone: () => boolean, seconds: number) {
    for (let second = 0; second < seconds && !isDone(); second += 1) await clock.advance(1_000)
    return isDone()
  }

  async function goOn() {
    for (let tries = 0; tries < 5 && screen() !== 'recording'; tries += 1) {
      const isStarted = live().visitId !== null && !isPlannedVisitStatus(live().visitStatus)
      onDevice(({ press }) => (isStarted ? press.resume() : press.start(1)))
      await waitFor(() => screen() === 'recording', 30)
    }
    if (screen() !== 'recording') problems.add(`no way on from "${screen()}"`)
  }

  async function end(triesLeft = 3) {
    const answers: boolean[] = []
    const ending = onDevice(({ press }) => press.end(live().visitId ?? 0))
    void ending.then((isSaved) => answers.push(isSaved))
    await waitFor(() => answers.length > 0, 400)
    if (answers[0]) return
    if (triesLeft > 1) await end(triesLeft - 1)
    else problems.add('the session could not be ended')
  }

  backend.reset(pipeline)
  healEverything()
  onDevice(({ openPage, press }) => {
    openPage(answerRequest)
    press.start(1)
  })
  for (const { happens, words } of plan) {
    if (happens === 'the page is reloaded') await reloadPage('leavePage')
    else if (happens === 'the other device is taken') await takeOtherDevice()
    else if (happens === 'the page crashes') {
      // Only the page knew what it had not saved yet.
      const saved = new Set(backend.transcribedWords(live().visitId ?? 1))
      for (const each of said) if (!saved.has(each.word)) each.isKept = null
      await reloadPage('crashPage')
    } else {
      const happened = onDevice(() => HAPPENINGS[happens]?.())
      if (happens !== 'the page is busy') browser.freePage()
      await happened
    }
    await say(words)
  }
  browser.freePage()
  healEverything()
  await goOn()
  await say(5)
  await end()
  await clock.advance(120_000)

  const shown = refusedLines().flatMap(wordsOf)
  const free = new Set([...shown, ...said.flatMap(({ word, isKept }) => (isKept === null ? [word] : []))])
  for (const visitId of VISITS) {
    const saved = pipeline === 'realtime' ? backend.transcribedWords(visitId) : backend.recordedWords(visitId)
    if (shown.some((word) => saved.includes(word))) problems.add('called missing, but saved')
    const counted = saved.filter((word) => !free.has(word))
    const expected = said.flatMap((each) =>
      each.isKept && each.visitId === visitId && !free.has(each.word) ? [each.word] : [],
    )
    if (counted.join(' ') !== expected.join(' ')) problems.add(difference(expected, counted))
    if (named) countNamed(visitId, named)
  }

  speech.connections.clear()
  if (await leaveAllDevices()) problems.add('a microphone stayed open')
  return [...problems]
}

/** A page can only be loaded with a network. A reload would end what is under way, which no test can do, so that it comes first. */
async function reloadPage(leave: 'leavePage' | 'crashPage') {
  const { clock } = browser
  onDevice(() => browser.freePage())
  while (onDevice(({ underWay }) => underWay.size > 0)) await clock.advance(1_000)
  const visitId = live().visitId ?? 1
  onDevice((page) => page[leave]())
  await clock.advance(1_000)
  onDevice((page) => {
    browser.goOnline(true)
    page.openPage(answerRequest)
    page.showVisit(visitId)
  })
  await clock.advance(1_000)
}

/** Whoever has most of the words of speaker 1 is speaker 1. */
function countNamed(visitId: number, named: Named) {
  const [first, second] = ['speaker-1', 'speaker-2'].map((speaker) =>
    backend.transcribedWords(visitId, speaker).map((word) => speech.voices.get(word)),
  )
  const wrongIfFirst = (voice: number) =>
    (first ?? []).filter((each) => each !== voice).length +
    (second ?? []).filter((each) => each === voice).length
  named.saved += backend.transcribedWords(visitId).length
  named.named += (first?.length ?? 0) + (second?.length ?? 0)
  named.misnamed += Math.min(wrongIfFirst(0), wrongIfFirst(1))
}

function difference(expected: number[], saved: number[]) {
  const lost = expected.filter((word) => !saved.includes(word))
  const extra = saved.filter((word) => !expected.includes(word))
  const doubled = saved.filter((word, index) => saved.indexOf(word) !== index)
  const late = saved.filter((word, index) => word < Math.max(...saved.slice(0, index)))
  const parts = Object.entries({ lost, 'not to be here': extra, doubled, 'too late in the transcript': late })
  return parts
    .flatMap(([name, words]) => (words.length > 0 ? [`${name}: ${words.join(' ')}`] : []))
    .join('; ')
}
