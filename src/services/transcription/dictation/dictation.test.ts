/*
 * Plays whole dictations against a fake clock, microphone, network and speech service, and checks
 * the text, the language and what the service got to hear. dictate() builds the fakes for one
 * test; its begin() starts a session, and stopAnd() ends it while the service answers. Time stands
 * still unless a test advances the clock, and advance(0) just lets pending promises settle. Sound
 * chunks are numbers counted up from LOUD, so a lost, repeated or misplaced chunk shows in
 * service.heard.
 */
import { expect, test } from 'vitest'
import type { LanguageCode } from '@desktop/languages'
import { FakeClock } from '@/config/testing/fake-clock'
import { standIn } from '@/config/testing/stand-in'
import { FakeMicrophone } from '../testing/fake-microphone'
import { FakeSpeechService } from '../testing/fake-speech-service'
import { createDictateCaptureSession } from './dictate-capture'

const LOUD = 5_000

function dictate({ language = null as LanguageCode | null } = {}) {
  const clock = new FakeClock()
  const microphone = new FakeMicrophone()
  const service = new FakeSpeechService()
  // Read anew at each token request, so a test can cut the network of a session that already runs.
  // It does not close an open connection; that takes service.latest.drop().
  const network = { isOnline: true }
  const addresses: URL[] = []
  const begin = async () => {
    const session = createDictateCaptureSession({
      getToken: () =>
        network.isOnline ? Promise.resolve('token') : Promise.reject(new Error('Network Error')),
      setup: Promise.resolve({ language, keyterms: ['Metoprolol'] }),
      onLevel: () => {},
      platform: {
        clock,
        openSocket(address) {
          addresses.push(new URL(address))
          return service.openSocket()
        },
        openMicrophone: microphone.open,
        createAudioContext: () => standIn<AudioContext>({ close: () => Promise.resolve() }),
        createMicChain: microphone.createMicChain,
      },
    })
    await clock.advance(0)
    return {
      ...session,
      /** Ends the dictation and has the service answer. */
      async stopAnd(answer: () => void) {
        // The catch is attached before the clock moves, so a failure is not reported as unhandled
        // in the meantime, and a test can compare its message like any other result.
        const result = session.stop().catch((failure: Error) => failure.message)
        await clock.advance(0)
        answer()
        // Long enough for the session to give up on a service that says nothing, as in the tests
        // that answer with nothing.
        await clock.advance(30_000)
        return result
      },
    }
  }
  /** A turn as dictation gets it: at once, and again with its signs. */
  const say = (order: number, text: string, language_code?: string) => {
    // Both passes carry the same turn_order, so the second must replace the first: order 0 holds
    // "lungs clear." and then "Lungs clear.", not both.
    service.latest.turn(text.toLowerCase(), true, { turn_order: order, language_code })
    service.latest.turn(text, true, { turn_order: order, language_code, turn_is_formatted: true })
  }
  return { addresses, begin, clock, microphone, network, say, service }
}

const nothing = () => {}

test('what is said before the service listens is heard first, and each turn stands once', async () => {
  const { addresses, begin, clock, microphone, say, service } = dictate()
  // The connection stays unready until begin() is called by hand, so the first two chunks have to
  // wait.
  service.answersAtOnce = false
  const session = await begin()
  microphone.hear(LOUD, LOUD + 1)
  service.latest.begin()
  await clock.advance(0)
  microphone.hear(LOUD + 2)
  expect(service.heard).toEqual([LOUD, LOUD + 1, LOUD + 2])

  say(0, 'Lungs clear.')
  service.latest.turn('no', false, { turn_order: 1 })
  const dictation = await session.stopAnd(() => {
    say(1, 'No murmur.')
    // A short sentence may be on its way without a sign of it.
    service.latest.terminate('Follow up.')
  })
  expect(dictation).toEqual({ text: 'Lungs clear. No murmur. Follow up.', language: null, isWhole: true })
  // A turn is still open at the stop, so the service is told to end it before it is told to
  // finish.
  expect(service.latest.told.map(({ type }) => type)).toEqual(['ForceEndpoint', 'Terminate'])
  expect(microphone.openStreams).toBe(0)
  expect(Object.fromEntries(addresses[0]?.searchParams ?? [])).toMatchObject({
    keyterms_prompt: '["Metoprolol"]',
    language_codes: '["en","es"]',
    language_detection: 'true',
    speaker_labels: 'false',
  })
})

test('a busy page still takes what was said before the end', async () => {
  const { begin, microphone, say, service } = dictate()
  const session = await begin()
  // Holds back the chunks until catchUp() runs, which happens below when the microphone is already
  // closed.
  const catchUp = microphone.keepPageBusy()
  microphone.hear(LOUD, LOUD + 1)
  const dictation = await session.stopAnd(() => {
    expect(microphone.openStreams).toBe(0)
    catchUp()
    say(0, 'Lungs clear.')
  })
  expect(service.heard).toEqual([LOUD, LOUD + 1])
  expect(dictation).toMatchObject({ text: 'Lungs clear.' })
})

// With "es" twice and "en" once, "es" leads. With one each nobody leads, so the last one heard
// counts. With no language code at all there is nothing to count and the answer stays null.
test.each([
  ['what was heard most', null, ['es', 'es', 'en'], 'es'],
  ['of two heard as often, the last', null, ['en', 'es'], 'es'],
  ['none without a word of it', null, [undefined], null],
  ['the chosen one, whatever was heard', 'es', ['en'], 'es'],
] as const)('the language is %s', async (_, chosen, heard, language) => {
  const { begin, say } = dictate({ language: chosen })
  const session = await begin()
  // The index serves as turn order, so no turn overwrites another.
  heard.forEach((code, order) => say(order, 'Bien.', code))
  expect(await session.stopAnd(nothing)).toMatchObject({ language })
})

test('a lost connection loses no word: the next one hears what had none', async () => {
  const { begin, clock, microphone, network, say, service } = dictate()
  const session = await begin()
  microphone.hear(LOUD)
  // This turn settles the first chunk. The two after it have no words yet and are owed to the next
  // connection.
  service.latest.turn('lungs clear', true, { turn_order: 0 })
  microphone.hear(LOUD + 1)
  network.isOnline = false
  service.latest.drop()
  microphone.hear(LOUD + 2)
  await clock.advance(5_000)
  network.isOnline = true
  await clock.advance(1_000)
  expect([service.connections.length, service.latest.heard]).toEqual([2, [LOUD + 1, LOUD + 2]])

  // The new connection counts from 0 again. Order 0 is taken by "lungs clear", so the transcript
  // shifts the new turns by one and stores this one under 1.
  service.latest.turn('no', false, { turn_order: 0 })
  service.answersAtOnce = false
  const ending = session.stop()
  await clock.advance(0)
  say(0, 'No murmur.')
  service.latest.terminate()
  expect(await ending).toEqual({ text: 'lungs clear No murmur.', language: null, isWhole: true })
})

test('a short outage at the end is waited out', async () => {
  const { begin, clock, microphone, network, service } = dictate()
  service.answersAtOnce = false
  network.isOnline = false
  // The session begins without a connection, yet the microphone already records.
  const session = await begin()
  microphone.hear(LOUD)
  const ending = session.stop()
  await clock.advance(3_000)
  network.isOnline = true
  await clock.advance(1_000)
  service.latest.begin()
  await clock.advance(0)
  expect(service.heard).toEqual([LOUD])
  service.latest.terminate('Lungs clear.')
  expect(await ending).toMatchObject({ text: 'Lungs clear.', isWhole: true })
})

test('what waited long goes out quickly, but never so much at once that the connection would count as dead', async () => {
  const { begin, clock, microphone, say, service } = dictate()
  service.answersAtOnce = false
  const session = await begin()
  const spoken = Array.from({ length: 140 }, (_, index) => LOUD + index)
  microphone.hear(...spoken)
  service.latest.begin()
  await clock.advance(0)
  // Of the 140 waiting chunks 60 leave at once; the other 80 follow within the next second, in
  // order.
  expect(service.heard).toHaveLength(60)
  service.latest.turn('lungs', false, { turn_order: 0 })
  void session.stop()
  await clock.advance(1_000)
  expect(service.heard).toEqual(spoken)
  say(0, 'Lungs clear.')
})

test('a dictation says so when some of it has no words', async () => {
  const { begin, microphone, network, say, service } = dictate()
  const session = await begin()
  say(0, 'Lungs clear.')
  microphone.hear(LOUD)
  network.isOnline = false
  service.latest.drop()
  // The network stays away, so the last chunk gets no words. The dictation still resolves with the
  // text it has, and isWhole tells the difference.
  expect(await session.stopAnd(nothing)).toMatchObject({ text: 'Lungs clear.', isWhole: false })
})

test('a connection that is dead at the end is replaced, and the words under way are kept', async () => {
  const { begin, clock, microphone, service } = dictate()
  const session = await begin()
  microphone.hear(LOUD)
  service.latest.turn('lungs', false, { turn_order: 0 })
  microphone.hear(LOUD + 1)
  service.answersAtOnce = false
  const ending = session.stop()
  // The service has been silent since the stop, so by now a second connection is open.
  await clock.advance(15_000)
  service.latest.begin()
  await clock.advance(0)
  // The open turn "lungs" covers the first chunk, so the second connection gets the later one
  // alone.
  expect([service.connections.length, service.latest.heard]).toEqual([2, [LOUD + 1]])
  service.latest.terminate('Clear.')
  expect(await ending).toMatchObject({ text: 'lungs Clear.' })
})

test.each([
  [
    'no microphone',
    (at: ReturnType<typeof dictate>) => (at.microphone.refusal = new Error('refused')),
    'refused',
  ],
  ['no network', (at: ReturnType<typeof dictate>) => (at.network.isOnline = false), 'Network Error'],
])('a dictation fails when there is %s', async (_, breakIt, problem) => {
  const at = dictate()
  // The fakes are broken before the session begins. begin() itself does not fail; the problem
  // comes out of stop().
  breakIt(at)
  const session = await at.begin()
  expect(await session.stopAnd(nothing)).toBe(problem)
  expect(at.microphone.openStreams).toBe(0)
})

test('a microphone that is unplugged is replaced', async () => {
  const { begin, clock, microphone, service } = dictate()
  const session = await begin()
  microphone.unplug()
  await clock.advance(0)
  microphone.hear(LOUD)
  // One open stream means that the unplugged one was given back.
  expect([microphone.openStreams, service.heard]).toEqual([1, [LOUD]])
  session.abort()
  expect(microphone.openStreams).toBe(0)
})
