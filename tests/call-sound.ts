import { resolve } from 'node:path'
import type { BrowserContext, Page } from '@playwright/test'
import { findOrInstallChromium, QUIET_BROWSER } from '../scripts/chromium.ts'

const SAMPLE_RATE = 16_000
const LATEST_MS = 1_000
/** Short ones don't mind that the page's 16,000 samples a second are not quite that. */
const PIECE_SAMPLES = 400

export const PATIENT_HERTZ = 1_700
/** Of 32,768. */
const AUDIBLE = 1_000

/** A browser in which pages are heard. Its real picker takes the call's tab: the stand-in for it gives no tab's sound. */
export const BROWSER_WITH_SOUND = {
  executablePath: findOrInstallChromium(),
  ignoreDefaultArgs: ['--mute-audio'],
  args: [
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-audio-capture=${resolve('.cache/voice-in-room.wav')}`,
    '--auto-select-tab-capture-source-by-title=Video call',
    '--autoplay-policy=no-user-gesture-required',
    ...QUIET_BROWSER,
  ],
}

/** A call in which the patient hums one high tone. The clinician's microphone has a deep voice. */
const callPage = (hertz: number) => `<!doctype html><title>Video call</title><script>
  const context = new AudioContext()
  const voice = new OscillatorNode(context, { frequency: ${hertz} })
  const volume = new GainNode(context, { gain: 0.3 })
  voice.connect(volume).connect(context.destination)
  voice.start()
  // The browser lets a page be heard only once somebody has clicked there.
  setInterval(() => context.state === 'suspended' && context.resume(), 50)
  onhashchange = () => {
    volume.gain.value = location.hash === '#speaks' ? 0.3 : 0
    if (location.hash === '#left') context.close()
  }
</script>`

/** Answers at the call's addresses, before whatever else does. */
export const letPatientHum = (context: BrowserContext, callAddresses: string, hertz = PATIENT_HERTZ) =>
  context.route(callAddresses, (route) => route.fulfill({ contentType: 'text/html', body: callPage(hertz) }))

/** A patient who listens hums no more, until they speak again. */
export const letPatient = (does: 'listen' | 'speak', call: Page) =>
  call.evaluate((what) => void (location.hash = `${what}s`), does)

/** As "You left the meeting" does: the tab stays open, and at its address. */
export const hangUp = (call: Page) => call.evaluate(() => void (location.hash = 'left'))

/** Lets everybody who speaks to the page fall silent, whenever the answer is called. Call it before the page opens. */
export async function letVoicesStop(page: Page) {
  await page.addInitScript(() => {
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)
    navigator.mediaDevices.getUserMedia = async (constraints) => {
      const stream = await open(constraints)
      addEventListener('voices-stop', () => {
        for (const track of stream.getAudioTracks()) track.enabled = false
      })
      return stream
    }
  })
  return () => page.evaluate(() => void dispatchEvent(new Event('voices-stop')))
}

/** Which of these tones were heard in each recording of the page. Call it before the page connects. */
export function listenToRecordings(page: Page, tones: number[]) {
  const recordings: Buffer[][] = []
  page.on('websocket', (socket) => {
    const chunks: Buffer[] = []
    socket.on('framesent', ({ payload }) => {
      if (typeof payload === 'string') return
      if (chunks.length === 0) recordings.push(chunks)
      chunks.push(payload)
    })
  })
  return () =>
    recordings.map((chunks) =>
      tones.filter((hertz) =>
        amplitudesOf(hertz, samplesOf(chunks)).some((amplitude) => amplitude > AUDIBLE),
      ),
    )
}

const samplesOf = (chunks: Buffer[]) => {
  const bytes = Buffer.concat(chunks)
  return Array.from({ length: bytes.length / 2 }, (_, index) => bytes.readInt16LE(index * 2))
}

/** What the page sends to the speech service. Call it before the page connects. */
function hearSpeech(page: Page) {
  const sent: { at: number; chunk: Buffer }[] = []
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      if (typeof payload !== 'string') sent.push({ at: Date.now(), chunk: payload })
    }),
  )
  return (since = 0) => samplesOf(sent.filter(({ at }) => at > since).map(({ chunk }) => chunk))
}

/** Whose voices the page sent to the speech service within the last second. Call it before the page connects. */
export function listenToSpeech(page: Page) {
  const sentSince = hearSpeech(page)
  return () => {
    const samples = sentSince(Date.now() - LATEST_MS)
    const patient = amplitudeOf(PATIENT_HERTZ, samples)
    const power = average(samples.map((sample) => sample ** 2))
    const clinician = Math.sqrt(Math.max(0, power - patient ** 2 / 2))
    return [clinician > AUDIBLE ? 'clinician' : '', patient > AUDIBLE ? 'patient' : ''].filter(Boolean)
  }
}

/** How many seconds the page sent since the patient was first heard, and how many of them without the patient. */
export function listenForPatient(page: Page) {
  const sentSince = hearSpeech(page)
  return () => {
    const isHeard = amplitudesOf(PATIENT_HERTZ, sentSince()).map((amplitude) => amplitude > AUDIBLE)
    const call = isHeard.slice(isHeard.indexOf(true))
    const seconds = (pieces: number) => (pieces * PIECE_SAMPLES) / SAMPLE_RATE
    return { sent: seconds(call.length), withoutPatient: seconds(call.filter((heard) => !heard).length) }
  }
}

const average = (numbers: number[]) =>
  numbers.reduce((sum, number) => sum + number, 0) / (numbers.length || 1)

const amplitudeOf = (hertz: number, samples: number[]) => average(amplitudesOf(hertz, samples))

/** Of each short piece. */
function amplitudesOf(hertz: number, samples: number[]) {
  const pieces: number[] = []
  for (let start = 0; start + PIECE_SAMPLES <= samples.length; start += PIECE_SAMPLES) {
    let [sine, cosine] = [0, 0]
    for (const [index, sample] of samples.slice(start, start + PIECE_SAMPLES).entries()) {
      const angle = (2 * Math.PI * hertz * index) / SAMPLE_RATE
      sine += sample * Math.sin(angle)
      cosine += sample * Math.cos(angle)
    }
    pieces.push((2 * Math.hypot(sine, cosine)) / PIECE_SAMPLES)
  }
  return pieces
}
