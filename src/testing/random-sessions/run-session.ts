import { audioUploadQueue, openAudioUploadQueue } from '@/services/audio-upload'
import { VISIT_STATUS } from '@/services/visits'
import { getLiveVisitState } from '@/services/live-session/live-visit/live-visit-store'
import { browser, WORD_MS } from './fake-browser'
import { speech } from './fake-speech-service'
import { answerRequest, backend } from './fake-visits'
import { HAPPENINGS, healEverything } from './happenings'
import { leavePage, openPage, press, screen, showVisit, underWay } from './page'
import type { Step } from './random-plan'

/** Two starts at once may end in either. */
const VISITS = [1, 2]
/** A lost microphone is sought for ten seconds before the screen says so. */
const LONGEST_SEARCH_MS = 11_000

/** Plays a session in which all this happens, ends it, and compares what was said with what is saved. */
export async function runSession(plan: Step[], pipeline: 'realtime' | 'prerecorded') {
  const { clock } = browser
  const problems = new Set<string>()
  /** What the screen promised for each word, in the order of speech. */
  const said: { word: number; visitId: number | null; isKept: boolean | null }[] = []
  const live = getLiveVisitState
  let unheardMs = 0

  async function say(count: number) {
    for (let index = 0; index < count; index += 1) {
      const word = index % 5 === 4 ? 0 : said.length + 101
      const shown = screen()
      const isHeard = browser.hear(word)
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
      const isStarted = live().visitId !== null && live().visitStatus !== VISIT_STATUS.Pending
      if (isStarted) press.resume()
      else press.start(1)
      await waitFor(() => screen() === 'recording', 30)
    }
    if (screen() !== 'recording') problems.add(`no way on from "${screen()}"`)
  }

  async function end(triesLeft = 3) {
    const answers: boolean[] = []
    void press.end(live().visitId ?? 0).then((isSaved) => answers.push(isSaved))
    await waitFor(() => answers.length > 0, 400)
    if (answers[0]) return
    if (triesLeft > 1) await end(triesLeft - 1)
    else problems.add('the session could not be ended')
  }

  backend.reset(pipeline)
  healEverything()
  openPage(answerRequest)
  press.start(1)
  for (const { happens, words } of plan) {
    if (happens === 'the page is reloaded') await reloadPage()
    else {
      const happened = HAPPENINGS[happens]?.()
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

  const free = new Set(said.flatMap(({ word, isKept }) => (isKept === null ? [word] : [])))
  for (const visitId of VISITS) {
    const saved = pipeline === 'realtime' ? backend.transcribedWords(visitId) : backend.recordedWords(visitId)
    const counted = saved.filter((word) => !free.has(word))
    const expected = said.flatMap((each) => (each.isKept && each.visitId === visitId ? [each.word] : []))
    if (counted.join(' ') !== expected.join(' ')) problems.add(difference(expected, counted))
  }

  leavePage()
  browser.window.memory.clear()
  speech.connections.clear()
  await clock.advance(200_000)
  if (browser.window.openTracks.size > 0) problems.add('a microphone stayed open')
  return [...problems]
}

/** A page can only be loaded with a network. A reload would end what is under way, which no test can do, so that it comes first. */
async function reloadPage() {
  const { clock } = browser
  browser.freePage()
  while (underWay.size > 0) await clock.advance(1_000)
  const visitId = getLiveVisitState().visitId ?? 1
  leavePage()
  await clock.advance(1_000)
  browser.goOnline(true)
  Object.assign(audioUploadQueue, openAudioUploadQueue())
  openPage(answerRequest)
  showVisit(visitId)
  await clock.advance(1_000)
}

function difference(expected: number[], saved: number[]) {
  const lost = expected.filter((word) => !saved.includes(word))
  const extra = saved.filter((word) => !expected.includes(word))
  const doubled = saved.filter((word, index) => saved.indexOf(word) !== index)
  const parts = Object.entries({ lost, 'not to be here': extra, doubled })
  const told = parts.flatMap(([name, words]) => (words.length > 0 ? [`${name}: ${words.join(' ')}`] : []))
  return told.join('; ') || `out of order: ${saved.join(' ')}`
}
