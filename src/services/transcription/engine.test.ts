/*
 * Runs the recording engine from start to last words against the fakes that createRecording()
 * supplies: clock, microphone, speech service, network and the other side of a call. Chunks of
 * sound are numbers passed to microphone.hear(), and service.heard shows which ones were sent and
 * in what order. news() returns what the engine reported since the previous call, so a bare news()
 * discards what came before. Timers and promises move on when a test advances the clock;
 * advance(0) lets pending work settle. service.latest is the newest connection, which changes
 * whenever the engine reconnects.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { providerError } from './failures'
import type { StartOptions } from './records'
import { createRecording } from './testing/recording'

/**
 * Browsers reject a microphone request with this error name when access is denied. The engine
 * turns it into permission_denied and passes on the same object as cause.
 */
const refused = new DOMException('Permission denied', 'NotAllowedError')
/**
 * After a pause of this length the engine has closed its microphone, and a resume has to open
 * everything again.
 */
const STALE_PAUSE_MS = 600_000

// Keeps the console quiet while the tests provoke failures on purpose.
beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue()
})

describe('a start', () => {
  test('connects, then sends what the microphone hears', async () => {
    const { microphone, news, service, start } = createRecording()
    // The spaces around the name must be gone in the key terms. "dyspnea" is not passed in here,
    // so the engine has to add it itself.
    await start({ patientName: ' Helen Marsh ' })
    microphone.hear(101, 102)
    expect(news()).toEqual([
      ['statusChange', 'connecting'],
      ['statusChange', 'running'],
    ])
    expect(service.heard).toEqual([101, 102])
    expect(service.latest.told).toEqual([
      expect.objectContaining({
        type: 'UpdateConfiguration',
        keyterms_prompt: expect.arrayContaining(['Helen Marsh', 'dyspnea']),
      }),
    ])
  })

  test.each([false, true])(
    '(going on: %s) hears once the microphone is open, not the line',
    async (recovering) => {
      const { clock, engine, microphone, service, start } = createRecording()
      service.answersAtOnce = false
      await start({ recovering })
      microphone.hear(101, 102)
      // The session counts as running although the connection is not ready. Chunks are held back
      // meanwhile and must go out ahead of the newer ones.
      expect([engine.getStatus(), service.heard]).toEqual(['running', []])
      await clock.advance(9_000)
      service.latest.begin()
      await clock.advance(0)
      microphone.hear(103, 104, 105)
      expect(service.heard).toEqual([101, 102, 103, 104, 105])
    },
  )

  test('that is ignored leaves the running session as it is', async () => {
    const [first, second] = [vi.fn(), vi.fn()]
    const { engine, microphone, news, start } = createRecording()
    await start({ recordAudio: first })
    news()
    // The session already runs, so this call must neither swap the recorder nor report anything.
    engine.start({ getToken: () => Promise.resolve('token'), recordAudio: second })
    microphone.hear(101)
    expect([first.mock.calls.length, second.mock.calls.length, news()]).toEqual([1, 0, []])
  })

  test('with a refused microphone fails once, and on a later resume interrupts', async () => {
    const { clock, engine, microphone, news, start } = createRecording()
    microphone.refusal = refused
    await start()
    expect(news()).toEqual([
      ['statusChange', 'connecting'],
      ['error', { kind: 'mic', code: 'permission_denied', cause: refused }],
      ['statusChange', 'error'],
    ])
    // The same refusal is no error for a session that goes on: it ends in a pause, from which
    // resume() can try the microphone again.
    await start({ recovering: true })
    expect(news()).toEqual([
      ['statusChange', 'reconnecting'],
      ['interrupted', { reason: 'mic_lost', micAccessDenied: true }],
      ['statusChange', 'paused'],
    ])
    microphone.refusal = null
    engine.resume()
    await clock.advance(0)
    expect(engine.getStatus()).toBe('running')
  })

  test('that the speech service refuses three times leaves the session waiting', async () => {
    const getToken = vi.fn(() => Promise.reject(providerError(new Error('Status 424'))))
    const { clock, microphone, news, start } = createRecording()
    await start({ getToken })
    // One millisecond before the third request is due. Its refusal is what ends the attempts and
    // pauses the session.
    await clock.advance(1_499)
    expect(getToken).toHaveBeenCalledTimes(2)
    await clock.advance(1)
    expect(getToken).toHaveBeenCalledTimes(3)
    expect(news()).toEqual([
      ['statusChange', 'connecting'],
      ['statusChange', 'running'],
      'transcriptionUnavailable',
      ['statusChange', 'paused'],
    ])
    expect(microphone.openStreams).toBe(0)
  })

  test('that was stopped meanwhile closes a microphone that is allowed late', async () => {
    const { clock, engine, microphone, start } = createRecording()
    const open = microphone.open
    let allow = () => {}
    const allowed = new Promise<void>((resolve) => (allow = resolve))
    // The permission prompt stays open until allow() is called, which happens after the stop.
    microphone.open = () => allowed.then(open)
    await start()
    await engine.stop()
    allow()
    await clock.advance(0)
    // The late stream was opened, so it must have been closed again, or the browser would go on
    // recording for a session that is over.
    expect([microphone.streams.length, microphone.openStreams]).toEqual([1, 0])
  })
})

test('a recording that hears nothing for a minute says so, even if the browser gives no audio at all', async () => {
  const { clock, microphone, news, start } = createRecording()
  await start()
  news()
  await clock.advance(50_000)
  microphone.hear(101)
  await clock.advance(59_000)
  // Too quiet to count as sound. The minute runs from chunk 101 at 50 seconds, so it is up at 110,
  // one second after this chunk. No chunk arrives at that moment, which shows that the notice does
  // not depend on one.
  microphone.hear(20)
  expect(news()).toEqual([])
  await clock.advance(1_000)
  expect(news()).toEqual([['noAudio', { cause: 'silent' }]])
})

describe('a session that records its audio', () => {
  test('goes on without a token, and hands every chunk to the recorder', async () => {
    const recordAudio = vi.fn()
    const { microphone, news, start } = createRecording()
    // The recorder is what matters in this session, so a missing token costs it the live preview
    // and not the recording.
    await start({ getToken: () => Promise.reject(new Error('Status 500')), recordAudio })
    microphone.hear(101, 102)
    expect(recordAudio).toHaveBeenCalledTimes(2)
    expect(news()).toEqual([
      ['statusChange', 'connecting'],
      ['statusChange', 'running'],
      ['livePreview', false],
    ])
  })

  test('ends its live transcript when the preview is over', async () => {
    const recordAudio = vi.fn()
    // True once the recorder has its second chunk. Each chunk reaches the recorder before the
    // preview is checked, so 102 is recorded but no longer sent.
    const isLivePreviewOver = () => recordAudio.mock.calls.length >= 2
    const { microphone, news, service, start } = createRecording()
    await start({ recordAudio, isLivePreviewOver })
    news()
    microphone.hear(101, 102, 103)
    expect(service.heard).toEqual([101])
    // 3 is the CLOSED state of a WebSocket.
    expect(service.latest.readyState).toBe(3)
    expect([recordAudio.mock.calls.length, news()]).toEqual([3, [['livePreview', false]]])
  })
})

describe('a pause', () => {
  test('that lasts ten minutes gives everything back, and what still waited is sent after the resume', async () => {
    const { clock, engine, goOnline, microphone, news, service, start } = createRecording()
    await start()
    goOnline(false)
    // These two are spoken without a network. They must turn up once in service.heard, before
    // anything said after the resume.
    microphone.hear(101, 102)
    goOnline(true)
    await clock.advance(1_000)
    engine.pause()
    news()
    await clock.advance(STALE_PAUSE_MS)
    // The microphone is given back without a word to the listeners, since for them the session is
    // simply still paused.
    expect([microphone.openStreams, news()]).toEqual([0, []])

    engine.resume()
    await clock.advance(0)
    // A resume after a long pause has to reconnect first. After a short one the status goes
    // straight to running.
    expect(news()).toEqual([
      ['statusChange', 'reconnecting'],
      ['statusChange', 'running'],
    ])
    microphone.hear(103, 104, 105)
    expect(service.heard).toEqual([101, 102, 103, 104, 105])
  })

  test('that is pressed while the engine connects holds as soon as it is connected', async () => {
    const { clock, engine, microphone, news, service, start } = createRecording()
    service.answersAtOnce = false
    await start()
    // The connection is not ready yet. The pause must outlast its arrival, so chunk 101 is neither
    // sent now nor kept for later.
    engine.pause()
    service.latest.begin()
    await clock.advance(0)
    microphone.hear(101)
    expect([service.heard, news()]).toEqual([
      [],
      [
        ['statusChange', 'connecting'],
        ['statusChange', 'running'],
        ['statusChange', 'paused'],
      ],
    ])
  })
})

describe('the remote party of a call', () => {
  const startCall = async () => {
    const recording = createRecording()
    const { patient, start } = recording
    patient.shareTab()
    const { meetingTabStream } = patient
    // The engine gets a function and not a stream, so a resume can ask again and find a tab that
    // was shared in the meantime.
    await start({ includeSystemAudio: true, patientAudio: { meetingTabStream, release: () => {} } })
    return recording
  }

  test('is heard with the microphone, but not what it says during a pause', async () => {
    const { engine, microphone, patient, service } = await startCall()
    patient.say(2_000)
    microphone.hear(101)
    engine.pause()
    patient.say(3_000)
    microphone.hear(102)
    engine.resume()
    patient.say(4_000)
    microphone.hear(103)
    // Both voices are added up: 2,000 from the tab and 101 from the microphone make 2,101. The
    // 3,000 said during the pause must not leak into the first sum after it, which is 4,000 and
    // 103.
    expect(service.heard).toEqual([2_101, 4_103])
  })

  test('is heard from the tab that was shared during the pause, and from that one alone', async () => {
    const { clock, engine, microphone, patient, service } = await startCall()
    engine.pause()
    patient.shareTab()
    engine.resume()
    await clock.advance(0)
    patient.say(2_000)
    microphone.hear(101)
    // One open tab means that the earlier one was let go. If both were still mixed in, the patient
    // could be heard twice.
    expect([service.heard, patient.openTabs]).toEqual([[2_101], 1])
    await engine.stop({ dropBacklog: true })
    expect(patient.openTabs).toBe(0)
  })

  test('is still heard when another microphone takes the place of one that was unplugged', async () => {
    const { clock, microphone, patient, service } = await startCall()
    microphone.unplug()
    // Time for the other microphone to be opened. The tab has to be mixed into the new stream as
    // well, or the sum would be a bare 101.
    await clock.advance(150)
    patient.say(2_000)
    microphone.hear(101)
    expect(service.heard).toEqual([2_101])
  })

  test('may be out of reach: the session goes on with the microphone, and the next resume tries again', async () => {
    const { clock, engine, microphone, news, patient, service } = await startCall()
    engine.pause()
    news()
    patient.refusal = new Error('The tab gives no sound')
    patient.shareTab()
    engine.resume()
    await clock.advance(0)
    microphone.hear(101)
    // The engine is running again before it reports that the tab is out of reach, and the chunk
    // goes out with the microphone alone.
    expect([service.heard, news()]).toEqual([[101], [['statusChange', 'running'], 'systemAudioUnavailable']])

    patient.refusal = null
    // No new tab is shared here. Pausing and resuming is enough to make the engine try the same
    // one again.
    engine.pause()
    engine.resume()
    await clock.advance(0)
    patient.say(2_000)
    microphone.hear(102)
    expect(service.heard).toEqual([101, 2_102])
  })

  test('is heard again after the device that played it was changed', async () => {
    const { clock, microphone, patient, service } = await startCall()
    patient.lose()
    // The engine notices the loss and connects again on its own, without a pause or a resume.
    await clock.advance(1_000)
    patient.say(2_000)
    microphone.hear(101)
    expect([service.heard, patient.openTabs]).toEqual([[2_101], 1])
  })
})

describe('the end', () => {
  test('brings the last turn and frees everything', async () => {
    const release = vi.fn()
    const { clock, engine, microphone, news, service, start } = createRecording()
    await start({ patientAudio: { meetingTabStream: () => null, release } })
    news()
    // Switched off after the start, so the connection stands but its last answer has to be given
    // by hand below.
    service.answersAtOnce = false
    service.latest.turn('Take care', false)
    const stopped = engine.stop()
    await clock.advance(0)
    service.latest.terminate('Take care.')
    await stopped
    // The session is paused while it waits for the last words and idle once they are in. The
    // listener must get the turn before idle, as nothing follows it.
    expect(news()).toEqual([
      ['turn', 'Take care…'],
      ['statusChange', 'paused'],
      ['turn', 'Take care.'],
      ['statusChange', 'idle'],
    ])
    expect([microphone.openStreams, release.mock.calls.length]).toEqual([0, 1])
  })

  test('before the first connection stands waits for that one, and asks for no second token', async () => {
    const { clock, engine, microphone, service, start, tokenRequestsAt } = createRecording()
    service.answersAtOnce = false
    await start()
    microphone.hear(101, 102)
    const stopped = engine.stop()
    await clock.advance(1_000)
    // Set before begin(), so the service answers the end by itself once it has taken the waiting
    // chunks.
    service.answersAtOnce = true
    service.latest.begin()
    await clock.advance(1_000)
    await stopped
    expect([service.heard, tokenRequestsAt.length, service.connections.length]).toEqual([[101, 102], 1, 1])
  })

  test('waits for the network when audio still has to be sent, unless it is to be dropped', async () => {
    const { clock, engine, goOnline, microphone, service, start } = createRecording()
    await start()
    goOnline(false)
    microphone.hear(101, 102)
    const stopped = engine.stop()
    // Said after the stop, so it belongs to no session and must be missing below.
    microphone.hear(103)
    await clock.advance(60_000)
    // The microphone is closed at once, while the session itself stays paused until 101 and 102
    // can be sent.
    expect([engine.getStatus(), microphone.openStreams]).toEqual(['paused', 0])
    goOnline(true)
    await clock.advance(1_000)
    await stopped
    expect(service.heard).toEqual([101, 102])

    await start()
    goOnline(false)
    microphone.hear(104)
    // Resolves without a network, at the price of chunk 104, which is given up.
    await engine.stop({ dropBacklog: true })
    expect([engine.getStatus(), service.heard]).toEqual(['idle', [101, 102]])
  })

  test('asks a service that hangs up again at once, then after 1, 3, 7 and 15 seconds', async () => {
    const { clock, engine, microphone, service, start, tokenRequestsAt } = createRecording()
    await start()
    microphone.hear(101)
    await clock.advance(1_000)
    const stopped = engine.stop()
    // Hangs up on whichever connection is newest, every 50 milliseconds for 20 seconds, so no
    // attempt lasts.
    for (let seconds = 0; seconds < 20; seconds += 0.05) {
      service.latest.drop(1011)
      await clock.advance(50)
    }
    // The first token belongs to the start and is left out. The stop came one second in, so that
    // second is taken off: a request at 4 seconds counts as 3. The waits between the attempts
    // double, from 1 to 2, 4 and 8 seconds.
    expect(tokenRequestsAt.slice(1).map((at) => Math.floor(at / 1_000) - 1)).toEqual([0, 1, 3, 7, 15])
    // Nobody hangs up any more, so the next attempt holds and the chunk still arrives.
    await clock.advance(15_000)
    await stopped
    expect(service.latest.heard).toEqual([101])
  })

  test('asks for tokens for two minutes, and keeps the audio of a session that goes on after all', async () => {
    let isTokenGiven = true
    const getToken = () => (isTokenGiven ? Promise.resolve('token') : Promise.reject(new Error('Status 500')))
    const { clock, engine, microphone, service, start } = createRecording()
    await start({ getToken })
    isTokenGiven = false
    service.latest.drop()
    microphone.hear(101, 102)
    const stopped = engine.stop()
    // Just over two minutes. The stop gives up and resolves, although 101 and 102 have not been
    // sent.
    await clock.advance(121_000)
    await stopped
    isTokenGiven = true
    // The chunks are kept when the stop gives up, so they go out now, ahead of the new ones.
    engine.resume()
    await clock.advance(0)
    microphone.hear(103, 104)
    expect([engine.getStatus(), service.heard]).toEqual(['running', [101, 102, 103, 104]])
  })

  test('after a long pause without a network still sends what waited', async () => {
    const { clock, engine, goOnline, microphone, news, service, start } = createRecording()
    await start()
    goOnline(false)
    microphone.hear(101, 102)
    engine.pause()
    await clock.advance(STALE_PAUSE_MS)
    news()
    const stopped = engine.stop()
    goOnline(true)
    await clock.advance(0)
    // The new connection has been set up in the step before. From here on the service must not
    // answer by itself, or the last words could not be given by hand.
    service.answersAtOnce = false
    await clock.advance(500)
    expect(service.latest.heard).toEqual([101, 102])
    service.latest.terminate('I feel dizzy.')
    await stopped
    // No paused status is reported, since the session was paused before the stop.
    expect(news()).toEqual([
      ['turn', 'I feel dizzy.'],
      ['statusChange', 'idle'],
    ])
  })
})

describe('a service that answers late', () => {
  test('gets fifteen seconds for the last words, and is not asked for them twice', async () => {
    const { clock, engine, microphone, news, service, start } = createRecording()
    await start()
    microphone.hear(101)
    news()
    service.answersAtOnce = false
    const stopped = engine.stop()
    // One second inside the limit. A later answer would find that the engine no longer waits.
    await clock.advance(14_000)
    service.latest.terminate('Take care.')
    await stopped
    expect(news()).toEqual([
      ['statusChange', 'paused'],
      ['turn', 'Take care.'],
      ['statusChange', 'idle'],
    ])
    expect(service.connections).toHaveLength(1)
  })

  test('may be left: the session has ended then, and keeps the sound of what it had no words for', async () => {
    const { clock, engine, microphone, news, service, start } = createRecording()
    await start()
    microphone.hear(101, 102)
    // A chunk lasts 50 milliseconds, so a word that ends at 50 covers chunk 101 and leaves 102
    // without words.
    service.latest.turn('Take', false, { words: [{ end: 50 }] })
    news()
    service.answersAtOnce = false
    const stopped = engine.stop()
    await clock.advance(1_000)
    engine.leaveLastWords()
    await stopped
    // This answer comes after the session was left, so it must not show up in the news. The open
    // turn has already been handed over as it stood, "Take".
    service.latest.terminate('Take care.')
    expect(news()).toEqual([
      ['statusChange', 'paused'],
      ['turn', 'Take'],
    ])
    const owed = engine.owedAudio().map(({ chunk }) => new Int16Array(chunk)[0])
    expect(owed).toEqual([102])
  })

  test('tells nothing more once it was left, also of what was said before a reload and a resume', async () => {
    const { clock, engine, news, service, start } = createRecording()
    // 800 samples of the same value make one chunk that can be recognised by any of its samples.
    const owedAudio = [{ chunk: new Int16Array(800).fill(101).buffer, saidAt: 0 }]
    await start({ recovering: true, owedAudio, withoutMicrophone: true })
    service.answersAtOnce = false
    await clock.advance(100)
    // The second start comes while the first connection still owes its answer for the old chunk.
    await start({ recovering: true })
    const stopped = engine.stop()
    await clock.advance(0)
    engine.leaveLastWords()
    await stopped
    news()
    // The answer arrives on the connection of the first start. It is ignored as well, and the
    // chunk stays owed because its words were never taken.
    service.connections[0]?.terminate('Take care.')
    expect([news(), engine.owedAudio().length]).toEqual([[], 1])
  })

  test('is asked for the words before a pause, which no silence will end', async () => {
    const { clock, engine, microphone, service, start } = createRecording()
    await start()
    microphone.hear(101)
    engine.pause()
    await clock.advance(0)
    // No sound is sent during a pause, so the service would wait in vain for the silence that ends
    // a turn. It has to be told.
    expect(service.latest.told.at(-1)).toEqual({ type: 'ForceEndpoint' })
  })
})

test('a service that hears and says nothing is replaced after a minute, and the clinician hears of it', async () => {
  const { clock, microphone, news, service, start } = createRecording()
  await start()
  news()
  const speak = async (seconds: number) => {
    for (let chunk = 0; chunk < seconds * 20; chunk += 1) {
      // Every tenth chunk is nearly silent, so the level rises and falls as it does when somebody
      // speaks.
      microphone.level = chunk % 10 === 0 ? 0.001 : 0.5
      microphone.hear(chunk + 101)
      await clock.advance(50)
    }
  }
  await speak(59)
  expect(news()).toEqual([])
  await speak(2)
  // The cause differs from a silent microphone: there was sound, but no words came back. The new
  // connection gets the unanswered sound again from chunk 101 on.
  expect(news()).toEqual([['noAudio', { cause: 'no_words' }]])
  expect([service.connections.length, service.latest.heard[0]]).toEqual([2, 101])
})

test('a busy page keeps what was said before a pause and before the end, and nothing of the pause', async () => {
  const { clock, engine, microphone, service, start } = createRecording()
  await start()
  let catchUp = microphone.keepPageBusy()
  microphone.hear(101, 102)
  engine.pause()
  microphone.hear(103)
  // All three chunks arrive after the pause has begun. What counts is when they were said, so 103
  // is dropped and the two before it are kept.
  catchUp()
  expect(service.heard).toEqual([101, 102])

  catchUp = microphone.keepPageBusy()
  microphone.hear(104)
  engine.resume()
  microphone.hear(105)
  const stopped = engine.stop()
  // 104 falls into the pause, 105 between resume and stop, and 106 after the stop. Only 105 may be
  // sent, although all of them arrive together.
  microphone.hear(106)
  catchUp()
  await clock.advance(1_000)
  await stopped
  expect(service.heard).toEqual([101, 102, 105])
})

test('a session that ends and goes on before a busy page has its last words hears on', async () => {
  const { clock, engine, microphone, service, start } = createRecording()
  await start()
  const catchUp = microphone.keepPageBusy()
  microphone.hear(101)
  const stopped = engine.stop()
  // Resumed while chunk 101 is still stuck in the page. The stop must resolve all the same, and
  // the chunk must not be lost between the end and the new beginning.
  engine.resume()
  await clock.advance(0)
  catchUp()
  await stopped
  microphone.hear(102)
  expect([engine.getStatus(), service.heard]).toEqual(['running', [101, 102]])
})

test('a session that is resumed while its last audio goes out goes on, and nothing is missing', async () => {
  const { clock, engine, goOnline, microphone, service, start } = createRecording()
  await start()
  goOnline(false)
  const spoken = Array.from({ length: 40 }, (_, index) => 101 + index)
  // 35 of the 40 chunks are spoken offline; the last five follow after the resume.
  microphone.hear(...spoken.slice(0, -5))
  goOnline(true)
  await clock.advance(0)
  const stopped = engine.stop()
  await clock.advance(100)
  const heardBefore = service.heard.length
  engine.resume()
  await clock.advance(0)
  await stopped
  microphone.hear(...spoken.slice(-5))
  expect([engine.getStatus(), service.heard]).toEqual(['running', spoken])
  // Shows that the resume falls into the middle of the sending: 16 chunks are out and 19 still
  // wait. Without this the test could pass with nothing left to send.
  expect(heardBefore).toBe(16)
})

test('what a reload interrupts can be transcribed afterwards', async () => {
  const before = createRecording()
  await before.start()
  before.microphone.hear(101)
  before.goOnline(false)
  before.microphone.hear(102)
  // Holds both chunks: 101 was sent but has no words yet, and 102 could not be sent at all.
  const owedAudio = before.engine.owedAudio()

  const after = createRecording()
  await after.start({ recovering: true, owedAudio })
  after.microphone.hear(103)
  const stopped = after.engine.stop()
  await after.clock.advance(500)
  await stopped
  expect(after.service.heard).toEqual([101, 102, 103])
  // With the end answered, nothing is owed any more, so the same sound is not sent again after
  // another reload.
  expect(after.engine.owedAudio()).toEqual([])
})

test('words from before a reload are sent without the microphone', async () => {
  const { clock, engine, microphone, service, start } = createRecording()
  const owedAudio = [{ chunk: new Int16Array(800).fill(101).buffer, saidAt: 0 }]
  await start({ recovering: true, owedAudio, withoutMicrophone: true })
  // Sending old sound does not occupy the engine: it stays idle and a real session can be started
  // meanwhile.
  expect([engine.getStatus(), engine.canStart()]).toEqual(['idle', true])
  const stopped = engine.stop()
  await clock.advance(500)
  await stopped
  expect([service.heard, microphone.streams, engine.getStatus()]).toEqual([[101], [], 'idle'])
})

test('what is heard after an hour of sleep belongs to no visit, until somebody goes on with it', async () => {
  const { clock, engine, microphone, news, service, start } = createRecording()
  await start()
  microphone.hear(101)
  news()
  // 58 minutes and 20 seconds, still under an hour, so the next chunk belongs to the session.
  clock.sleep(3_500_000)
  microphone.hear(102)
  expect(news()).toEqual([])
  // 61 minutes and 40 seconds, so the sound is withheld. Two chunks arrive but the listeners are
  // told once.
  clock.sleep(3_700_000)
  microphone.hear(103, 104)
  expect(news()).toEqual(['slept'])
  engine.pause()
  // A whole day, but during a pause. The resume is somebody's decision to go on, so 105 is sent.
  clock.sleep(86_400_000)
  engine.resume()
  microphone.hear(105)
  expect(service.heard).toEqual([101, 102, 105])
})

test('a listener that ends the session is told of the end last', async () => {
  const { engine, news, service, start } = createRecording()
  await start()
  news()
  // Stops the session from inside the report of the interruption. The engine still has to finish
  // reporting the reconnect, or listeners would see it after idle and take the session for a live
  // one.
  engine.on('interrupted', () => void engine.stop({ dropBacklog: true }))
  service.latest.drop()
  expect(news()).toEqual([
    ['interrupted', { reason: 'socket_closed', micAccessDenied: false }],
    ['statusChange', 'auto-reconnecting'],
    ['statusChange', 'idle'],
  ])
})

test('what was said lately refines the prompt and the language, also for the next connection', async () => {
  const prompt = 'A consultation about blood pressure.'
  const getContextPrompt = vi.fn<NonNullable<StartOptions['getContextPrompt']>>(() =>
    Promise.resolve({ language: 'english', prompt }),
  )
  const { clock, service, start } = createRecording()
  await start({ getContextPrompt })
  const say = (text: string) => service.latest.turn(text)
  // 25 words for each turn. The first turn alone does not ask for a context prompt; the second
  // does, and both are passed on.
  const words = Array.from({ length: 25 }, () => 'word').join(' ')
  say(words)
  say(words)
  await clock.advance(0)
  expect(getContextPrompt).toHaveBeenCalledExactlyOnceWith([
    { speaker: 'speaker-1', text: words, timestamp: 0 },
    { speaker: 'speaker-1', text: words, timestamp: 0 },
  ])
  expect(service.latest.told.at(-1)).toEqual({ type: 'UpdateConfiguration', prompt })
  service.latest.drop()
  await clock.advance(1_000)
  // The new connection gets the prompt with its first and only message, and does not have to wait
  // for more speech.
  expect(service.latest.told).toEqual([expect.objectContaining({ prompt })])
})

test('a language is listened for alone until another one is really spoken, also by the next connection', async () => {
  const { clock, engine, service, start } = createRecording()
  await start()
  const say = (language_code: string, text: string) =>
    service.latest.turn(text, true, { language_code, language_confidence: 0.9 })
  const languages = () =>
    service.latest.told.flatMap((told) => ('language_codes' in told ? [told.language_codes] : []))

  say('en', 'Good morning, what brings you here today?')
  say('en', 'I have had a cough for three weeks.')
  say('en', 'And the tablets, do you take them?')
  // Two words of Spanish are too little to bring the second language back.
  say('es', 'Gracias, sí.')
  say('en', 'Metformin, 500 milligrams, twice a day.')
  // One change in five turns: the service is told to listen for English alone and hears nothing
  // further about languages.
  expect(languages()).toEqual([['en']])
  service.latest.drop()
  await clock.advance(1_000)
  expect(languages()).toEqual([['en']])

  say('es', 'Mi madre dice que también tiene fiebre.')
  engine.pause()
  // Turns that come in during the pause still count towards the language.
  say('es', 'Desde el lunes, sobre todo por la noche.')
  say('en', 'She says that she has a fever since Monday.')
  say('en', 'I see. Then we will take an X-ray of the chest.')
  say('en', 'Please ask her whether she has lost any weight.')
  // Real sentences in Spanish widen the choice to both languages. The three English ones after
  // them do not narrow it again, so the setting does not swing back and forth in a mixed
  // conversation.
  expect(languages()).toEqual([['en'], ['en', 'es']])
  service.latest.drop()
  engine.resume()
  await clock.advance(1_000)
  // The connection after the pause starts with both languages at once and does not learn them
  // anew.
  expect(languages()).toEqual([['en', 'es']])
})
