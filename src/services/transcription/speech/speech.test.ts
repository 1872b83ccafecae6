import { expect, test, vi } from 'vitest'
import { FakeClock } from '@/config/testing/fake-clock'
import { buildKeyterms } from './key-terms'
import { pickLockedLanguage } from './language-lock'
import { createAnswerWatch } from './answer-watch'
import { createOwedAudio } from './owed-audio'
import { createSpeakers } from './speakers'
import { createTakeover } from './takeover'

test('names lead the key terms, unless they are too long', () => {
  const terms = buildKeyterms(' Helen Marsh ', 'x'.repeat(51))
  expect([terms.length, terms[0], terms[1]]).toEqual([65, 'Helen Marsh', 'dyspnea'])
  expect(buildKeyterms('IV', null)).toHaveLength(64)
})

test('a third voice counts as the second, and one that is not known yet as nobody', () => {
  const { speakerOf } = createSpeakers('nobody yet', () => {})
  expect(['UNKNOWN', 'PENDING', 'B', 'A', 'C', 'B', ''].map(speakerOf)).toEqual([
    null,
    null,
    'speaker-1',
    'speaker-2',
    'speaker-2',
    'speaker-1',
    null,
  ])
})

const said = (languageCode: string, languageConfidence?: number, text = 'Hello') => ({
  text,
  languageCode,
  languageConfidence,
})

test.each([
  ['sure of one', [said('en', 0.9), said('en', 0.9)], 'en'],
  ['unsure of the others', [said('es', 0.5), said('es'), said('en', 0.8)], 'en'],
  ['two at once', [said('es', 0.9), said('en', 0.9)], undefined],
  ['one leading by text', [said('es', 0.9), said('en', 0.9, 'Good morning, Helen.')], 'en'],
  ['unsure of all', [said('en', 0.6)], undefined],
])('the language, %s', (_, samples, language) => {
  expect(pickLockedLanguage(samples)).toBe(language)
})

const LOUD = 5_000
const QUIET = 20
const chunk = new ArrayBuffer(2)

/** Owed audio in pieces of 50 ms, and what went out of it. */
function owe(...peaks: number[]) {
  const audio = createOwedAudio()
  let sent = 0
  for (const peak of peaks) audio.add(chunk, 50, peak)
  const send = (creditMs: number, breaksAfter = Infinity) =>
    audio.send(creditMs, () => {
      if (sent >= breaksAfter) return false
      sent += 1
      return true
    })
  return { audio, send, sent: () => sent }
}

const many = (count: number, peak: number) => Array.from({ length: count }, () => peak)

test('more than two minutes of audio lose their oldest', () => {
  const { audio } = owe()
  for (let second = 0; second < 200; second += 1) audio.add(chunk, 1_000, LOUD)
  expect(audio.waitingMs()).toBe(120_000)
})

test('audio that waited goes out at the pace of its credit, with its silence shortened', () => {
  const { audio, send, sent } = owe(...many(40, QUIET), LOUD, LOUD)
  expect([send(600), sent()]).toEqual([true, 12])
  expect([send(50, 12), audio.waitingMs()]).toEqual([false, 100])
  expect([send(0), sent()]).toEqual([true, 13])
  expect([send(100), sent(), audio.waitingMs()]).toEqual([true, 14, 0])
})

test('audio waits for its words, and the next connection hears what the last had none for', () => {
  const { audio, send, sent } = owe(...many(4, LOUD))
  send(200)
  audio.answered(100)
  audio.add(chunk, 50, LOUD)
  audio.recall()
  expect(audio.waitingMs()).toBe(150)
  send(150)
  expect(sent()).toBe(7)
  audio.answered(Infinity)
  expect(audio.chunks()).toEqual([])
})

test('silence needs no words', () => {
  const { audio, send } = owe(QUIET, QUIET, LOUD, QUIET)
  send(200)
  expect(audio.chunks()).toHaveLength(2)
})

test('a connection is dead when somebody speaks for long and no words come, the first ones least of all', () => {
  const watch = createAnswerWatch()
  /** Gives the seconds after which it counts as dead. */
  const speak = (shareOfSpeech: number) => {
    for (let chunk = 1; chunk <= 6_000; chunk += 1) {
      if (watch.heard(50, (chunk % 10) / 10 < shareOfSpeech)) return chunk / 20
    }
    return Infinity
  }
  watch.connected()
  expect(speak(1)).toBe(60)
  watch.connected()
  expect(speak(1)).toBe(120)
  watch.answered()
  expect(speak(0.6)).toBeCloseTo(21)
  watch.answered()
  expect(speak(0.1)).toBe(Infinity)
})

test('the next connection takes over before this one ends, but not in the middle of a word', async () => {
  const clock = new FakeClock()
  const takeOver = vi.fn()
  const { connected, heard } = createTakeover(clock, takeOver)
  connected()
  for (let chunk = 0; chunk < 5; chunk += 1) heard(50, false)
  await clock.advance(479_000)
  heard(50, true)
  for (let chunk = 0; chunk < 4; chunk += 1) heard(50, false)
  expect(takeOver).not.toHaveBeenCalled()
  heard(50, false)
  expect(takeOver).toHaveBeenCalledOnce()

  connected(clock.now() + 10_800_000)
  await clock.advance(10_699_999)
  expect(takeOver).toHaveBeenCalledOnce()
  await clock.advance(1)
  expect(takeOver).toHaveBeenCalledTimes(2)
})
