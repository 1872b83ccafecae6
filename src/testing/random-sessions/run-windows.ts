import { vi } from 'vitest'
import { randomNumbers } from '@/config/testing/random-numbers'
import { browser, FakeDevice, FakeWindow, WORD_MS } from './fake-browser'
import { speech } from './fake-speech-service'
import { closeWindow } from './fake-tabs'
import { answerRequest, backend, saveVisit } from './fake-visits'

const VISIT = 1

const DEEDS = [
  'reload',
  'leave',
  'start',
  'record',
  'record',
  'pause',
  'listen',
  'disconnect',
  'connect',
  'type a note',
  'type a note',
  'link the patient',
  'set the clock back',
  'ask and die',
] as const
const ANSWER_MS = [20, 100, 400, 1_500]

/** What the clinician does in one of the two tabs, how long the backend takes from then on, and what is said. */
export interface Deed {
  does: (typeof DEEDS)[number]
  tab: number
  answerMs: number
  words: number
}

export function randomDeeds(seed: number): Deed[] {
  const random = randomNumbers(seed)
  const oneOf = <Item>(items: readonly Item[], otherwise: Item) => items[random(items.length)] ?? otherwise
  return Array.from({ length: 4 + random(10) }, () => ({
    does: oneOf(DEEDS, 'listen'),
    tab: random(2),
    answerMs: oneOf(ANSWER_MS, 100),
    words: random(3) === 0 ? random(160) : random(8),
  }))
}

/** A tab's memory outlasts the pages that it shows, each of which has modules of its own. */
class Tab {
  constructor(readonly device: FakeDevice) {}
  #memory = new Map<string, string>()
  #shown: { window: FakeWindow; page: typeof import('./page') } | null = null

  async reload() {
    this.leave()
    await browser.clock.advance(backend.answerMs)
    vi.resetModules()
    const window = new FakeWindow(this.#memory, this.device)
    const page = await window.run(() => import('./page'))
    this.#shown = { window, page }
    window.run(() => {
      page.openPage(async (request) => {
        const answer = await answerRequest(request)
        return window.isClosed ? new Promise(() => {}) : answer
      })
      page.showVisit(VISIT)
    })
  }

  leave() {
    if (!this.#shown) return
    const { window, page } = this.#shown
    this.owesWords ||= !window.isConnected || window.run(page.hasUnsavedNotes)
    for (const type of ['beforeunload', 'pagehide']) window.run(() => dispatchEvent(new Event(type)))
    closeWindow(window)
    this.#shown = null
  }

  /** A page of this tab was left with words that only it knows. */
  owesWords = false

  connect(isConnected: boolean) {
    if (this.#shown) this.#shown.window.isConnected = isConnected
  }

  get isConnected() {
    return this.#shown?.window.isConnected ?? false
  }

  press<Result>(press: (buttons: (typeof import('./page'))['press']) => Result) {
    const shown = this.#shown
    return shown?.window.run(() => press(shown.page.press))
  }

  /** As this page shows them, if it shows an open session. */
  notes() {
    const shown = this.#shown
    return shown?.window.run(() => (shown.page.hasLiveVisit() ? shown.page.live().personalNotes : undefined))
  }

  hear(word: number) {
    this.#shown?.window.run(() => browser.hear(word))
  }

  saysRecording() {
    const shown = this.#shown
    return shown?.window.run(() => shown.page.screen() === 'recording')
  }

  /** "Nobody is heard", for all that this page knows. */
  saysSilence() {
    const shown = this.#shown
    return shown?.window.run(() => shown.page.isSilent())
  }
}

/** What a page brings back from its tab is saved by then, also if another device has saved in the same moment. */
const SAVED_WITHIN_MS = 30_000
/** In words: so long after the last trouble one of the two records at most. */
const RECONCILED_AFTER = 140

/** In words: so soon a page says that another device records. */
const TOLD_WITHIN = 100

const storedNotes = () => backend.visits.get(VISIT)?.personal_notes ?? ''
const storedWords = () => backend.transcribedWords(VISIT)

/** The service gives everybody one letter. But who is heard in one tab, by the odd words, is not in the other. */
const namedWords = () => backend.transcribedWords(VISIT, 'speaker-1')

/**
 * Two tabs with one session, of one browser or on two devices: gives the words that the transcript lost, for a while or
 * for good, or gave to the wrong person.
 */
export async function runWindows(deeds: Deed[], devices: 1 | 2, reconciledAfter = RECONCILED_AFTER) {
  const { clock } = browser
  const device = new FakeDevice()
  const [first, second] = [new Tab(device), new Tab(devices === 1 ? device : new FakeDevice())]
  const lost: Record<string, readonly (number | string)[]> = {}
  let word = 100
  let known: number[] = []
  /** The session was resumed, and nobody has stopped it since. */
  let isWanted = false
  /** How long one tab has told of silence while the other one recorded. */
  let deafFor = 0
  const typed: string[] = []

  const recorders = () => [first, second].filter((tab) => tab.saysRecording()).length

  async function listen(words: number) {
    for (let count = 0; count < words; count += 1) {
      for (const tab of [first, second]) tab.hear((word += 1))
      await clock.advance(WORD_MS)
      const isDeaf = devices === 2 && first.isConnected && second.isConnected && recorders() === 1
      deafFor = isDeaf && [first, second].some((tab) => tab.saysSilence()) ? deafFor + 1 : 0
      if (deafFor > TOLD_WITHIN) lost['said to be silent'] = [word]
    }
  }

  function type(tab: Tab, note: string) {
    if (!tab.isConnected || tab.notes() === undefined) return
    typed.push(note)
    tab.press((buttons) => buttons.type(note))
  }

  function compare(when: string, expected: Iterable<number>) {
    const stored = new Set(storedWords())
    const missing = [...expected].filter((each) => !stored.has(each))
    if (missing.length > 0) lost[when] = missing
    known = [...stored]
  }

  backend.reset('realtime')
  backend.answerMs = 100
  speech.told.clear()
  for (const tab of [first, second]) await tab.reload()
  await clock.advance(1_000)
  first.press((buttons) => buttons.start(VISIT))
  await listen(2)

  for (const [index, { does, words, answerMs, ...deed }] of deeds.entries()) {
    const tab = deed.tab === 0 ? first : second
    backend.answerMs = answerMs
    if (does === 'reload') await tab.reload()
    if (does === 'leave') tab.leave()
    if (does === 'start') tab.press((buttons) => buttons.startPlanned(VISIT))
    if (does === 'record' && tab.press((buttons) => buttons.resume())) isWanted = tab.isConnected
    if (does === 'pause') tab.press((buttons) => buttons.pause())
    if (does === 'disconnect') {
      // It may be the one that was just about to go on.
      if (recorders() === 0) isWanted = false
      tab.connect(false)
    }
    if (does === 'connect') tab.connect(true)
    if (does === 'type a note') type(tab, `n${index}`)
    if (does === 'link the patient') saveVisit(VISIT, { name: 'Follow-up' })
    if (does === 'set the clock back') tab.device.leadMs -= 60_000
    if (does === 'ask and die') saveVisit(VISIT, { status: 'paused' })
    if (['pause', 'reload', 'leave', 'ask and die'].includes(does)) isWanted = false
    await listen(words)
    compare(`${index}. ${does}`, known)
  }

  for (const tab of [first, second]) tab.connect(true)
  await listen(reconciledAfter)
  if (recorders() > 1) lost['recorded twice'] = known
  if (isWanted && recorders() === 0) lost['stopped by itself'] = known
  // The last words of one that has just given way may still be on their way.
  await listen(20)
  const shownNotes = [first, second].flatMap((tab) => tab.notes() ?? [])
  if (shownNotes.some((notes) => notes !== storedNotes())) lost['notes not shown'] = shownNotes
  for (const tab of [first, second]) {
    if (!tab.owesWords) continue
    await tab.reload()
    await clock.advance(SAVED_WITHIN_MS)
  }
  const last = deeds.length % 2 === 0 ? first : second
  await last.reload()
  await listen(4)
  type(last, 'last')
  await listen(20)
  void last.press((buttons) => buttons.end(VISIT))
  await clock.advance(60_000)
  compare('end', speech.told)
  if (backend.visits.get(VISIT)?.status !== 'completed') lost['never ended'] = known
  const unsavedNotes = typed.filter((each) => !storedNotes().includes(each))
  if (unsavedNotes.length > 0) lost['notes not saved'] = unsavedNotes
  const doubled = storedWords().filter((each, index, all) => all.indexOf(each) !== index)
  if (doubled.length > 0) lost.doubled = doubled
  if (new Set(namedWords().map((each) => each % 2)).size > 1) lost['two people with one name'] = namedWords()

  for (const tab of [first, second]) tab.leave()
  speech.connections.clear()
  await clock.advance(200_000)
  return lost
}
