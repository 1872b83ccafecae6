import { expect, test, vi } from 'vitest'
import { FakeClock } from '@/config/testing/fake-clock'
import { buildKeyterms } from './key-terms'
import { pickLockedLanguage } from './language-lock'
import { createAnswerWatch } from './answer-watch'
import { createOwedAudio } from './owed-audio'
import { createSpeakerMapper } from './speaker-mapper'
import { createTakeover } from './takeover'

test('names lead the key terms, unless they are too long', () => {
  const terms = buildKeyterms(' Helen Marsh ', 'x'.repeat(51))
  expect([terms.length, terms[0], terms[1]]).toEqual([65, 'Helen Marsh', 'dyspnea'])
  expect(buildKeyterms('IV', null)).toHaveLength(64)
})

test('a third voice counts as the second, and one that is not known yet as nobody', () => {
  const { map } = createSpeakerMapper()
  expect(['UNKNOWN', 'PENDING', 'B', 'A', 'C', 'B', ''].map(map)).toEqual([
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

test.each([
  ['somebody speaks for five seconds', true, 5_000],
  ['it is quiet', false, Infinity],
])('a line without words is dead when %s', (_, isSpeech, deadAfterMs) => {
  const watch = createAnswerWatch()
  const heardFor = (ms: number) => Array.from({ length: ms / 50 }, () => watch.heard(50, isSpeech))
  expect(heardFor(60_000)).not.toContain(true)
  watch.answered()
  const deadAt = heardFor(20_000).indexOf(true)
  expect(deadAt === -1 ? Infinity : (deadAt + 1) * 50).toBe(deadAfterMs)
})

test('the next connection takes over before the token runs out, but not in the middle of a word', async () => {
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

  connected()
  await clock.advance(498_999)
  expect(takeOver).toHaveBeenCalledOnce()
  await clock.advance(1)
  expect(takeOver).toHaveBeenCalledTimes(2)
})
