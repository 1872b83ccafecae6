import { AsyncLocalStorage } from 'node:async_hooks'
import { vi } from 'vitest'
import { FakeClock } from '@/config/testing/fake-clock'
import { standIn } from '@/config/testing/stand-in'

/** One chunk of sound holds one word, as the value of all its samples; 0 is silence. */
export const WORD_MS = 250
const SAMPLES = WORD_MS * 16

const currentWindow = new AsyncLocalStorage<FakeWindow>()

/** What the windows of one device share. */
export class FakeDevice {
  readonly memory = new Map<string, string>()
  /** Of its clock before the backend's. */
  leadMs = 0
}

/** What a page has to itself. Nothing of it goes on once it is closed. */
export class FakeWindow {
  isClosed = false
  isOnline = true
  /** Whether its requests arrive. */
  isConnected = true
  page = new EventTarget()
  openTracks = new Set<FakeTrack>()
  hearing = new Set<FakeWorklet>()
  contexts = new Set<FakeAudioContext>()
  /** What a busy page has not taken yet. */
  late: (() => void)[] | null = null
  constructor(
    readonly memory = new Map<string, string>(),
    readonly device = new FakeDevice(),
  ) {}

  /** Whatever this begins belongs to the window. */
  run = <Result>(act: () => Result) => currentWindow.run(this, act)

  after = (delayMs: number, act: () => void) =>
    browser.clock.after(delayMs, () => {
      if (!this.isClosed) this.run(act)
    })
}

const onlyWindow = new FakeWindow()

/**
 * What a page meets of a browser: time that passes only when a session says so, a network, a microphone, and a tab
 * that remembers over a reload. It must stand before the modules that it serves are loaded.
 */
export const browser = {
  clock: new FakeClock(),
  /** The next microphone breaks off while the page still connects it. */
  isNextMicWeak: false,
  micRefusal: null as 'NotAllowedError' | 'NotFoundError' | 'NotReadableError' | null,
  get window() {
    return currentWindow.getStore() ?? onlyWindow
  },
  /** Each device has a network of its own. */
  get isOnline() {
    return browser.window.isOnline
  },
  /** Answers what does not go through the backend's client. */
  fetch: (_request: string | Request, _init?: RequestInit): Promise<Response> =>
    Promise.reject(new TypeError()),

  goOnline(isOnline: boolean) {
    if (browser.isOnline === isOnline) return
    browser.window.isOnline = isOnline
    browser.window.page.dispatchEvent(new Event(isOnline ? 'online' : 'offline'))
  },

  /** True when some microphone took it. */
  hear(word: number) {
    const live = [...browser.window.hearing].filter(
      ({ track, context }) => track?.readyState === 'live' && context.state === 'running',
    )
    for (const worklet of live) worklet.hear(word)
    return live.length > 0
  },

  suspendAudio(state: AudioContextState) {
    for (const context of browser.window.contexts) context.state = state
  },

  /** The audio thread goes on hearing. */
  keepPageBusy() {
    browser.window.late ??= []
  },
  freePage() {
    const late = browser.window.late ?? []
    browser.window.late = null
    for (const take of late) take()
  },

  unplug() {
    for (const track of browser.window.openTracks) {
      track.stop()
      track.dispatchEvent(new Event('ended'))
    }
  },
}

class FakeTrack extends EventTarget {
  readyState = 'live'
  constructor() {
    super()
    browser.window.openTracks.add(this)
  }
  getSettings = () => ({ sampleRate: 48_000 })
  stop() {
    this.readyState = 'ended'
    browser.window.openTracks.delete(this)
  }
}

async function getUserMedia() {
  if (browser.micRefusal) throw new DOMException('', browser.micRefusal)
  const track = new FakeTrack()
  return { getTracks: () => [track], getAudioTracks: () => [track] }
}

class FakeNode {
  constructor(readonly context: FakeAudioContext) {}
  connect = <Next>(next: Next) => next
  disconnect() {}
}

let loudness = 0

class FakeWorklet extends FakeNode {
  track: MediaStreamTrack | undefined
  port = Object.assign(new EventTarget(), {
    start: () => void browser.window.hearing.add(this),
    close: () => void browser.window.hearing.delete(this),
    postMessage: () => this.#say({ type: 'handedOver' }),
  })
  hear(word: number) {
    loudness = word > 0 ? 0.1 : 0.000_1
    const data = { type: 'audioData', data: new Int16Array(SAMPLES).fill(word).buffer }
    this.#say(data)
  }
  #say(data: unknown) {
    const take = () => void this.port.dispatchEvent(new MessageEvent('message', { data }))
    const { late } = browser.window
    if (late) late.push(take)
    else take()
  }
}

/** Each worklet gets its source right after it was made. */
class FakeSource extends FakeNode {
  constructor(context: FakeAudioContext, { mediaStream }: { mediaStream: MediaStream }) {
    super(context)
    const worklet = [...browser.window.hearing].at(-1)
    if (worklet) [worklet.track] = mediaStream.getAudioTracks()
  }
}

class FakeAudioContext {
  state: AudioContextState = 'running'
  destination = null
  audioWorklet = {
    async addModule() {
      if (browser.isNextMicWeak) browser.unplug()
      browser.isNextMicWeak = false
    },
  }
  constructor() {
    browser.window.contexts.add(this)
  }
  async resume() {
    this.state = 'running'
  }
  async close() {
    browser.window.contexts.delete(this)
  }
}

const storageIn = (memory: () => Map<string, string>) =>
  standIn<Storage>({
    getItem: (key: string) => memory().get(key) ?? null,
    setItem: (key: string, value: string) => void memory().set(key, value),
    removeItem: (key: string) => void memory().delete(key),
  })

const timer = (run: () => void, delayMs = 0) => browser.window.after(delayMs, run)
function interval(run: () => void, everyMs: number) {
  let callOff = timer(tick, everyMs)
  function tick() {
    callOff = timer(tick, everyMs)
    run()
  }
  return () => callOff()
}
const callOff = (end?: () => void) => end?.()

const globals = {
  addEventListener: (...about: Parameters<EventTarget['addEventListener']>) =>
    browser.window.page.addEventListener(...about),
  removeEventListener: (...about: Parameters<EventTarget['removeEventListener']>) =>
    browser.window.page.removeEventListener(...about),
  dispatchEvent: (event: Event) => browser.window.page.dispatchEvent(event),
  setTimeout: timer,
  clearTimeout: callOff,
  setInterval: interval,
  clearInterval: callOff,
  fetch: (request: string | Request, init?: RequestInit) => browser.fetch(request, init),
  sessionStorage: storageIn(() => browser.window.memory),
  localStorage: storageIn(() => browser.window.device.memory),
  location: { href: 'https://app.example/' },
  navigator: {
    userAgent: 'Chrome',
    get onLine() {
      return browser.isOnline
    },
    mediaDevices: Object.assign(new EventTarget(), {
      getUserMedia,
      enumerateDevices: () => Promise.resolve([]),
    }),
  },
  AudioContext: FakeAudioContext,
  AudioWorkletNode: FakeWorklet,
  MediaStreamAudioSourceNode: FakeSource,
  GainNode: FakeNode,
  DynamicsCompressorNode: FakeNode,
  AnalyserNode: class extends FakeNode {
    getFloatTimeDomainData = (window: Float32Array) => void window.fill(loudness)
  },
}
for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value)
vi.spyOn(Date, 'now').mockImplementation(() => browser.clock.now() + browser.window.device.leadMs)
vi.spyOn(AbortSignal, 'timeout').mockImplementation((delayMs) => {
  const limit = new AbortController()
  timer(() => limit.abort(new DOMException('', 'TimeoutError')), delayMs)
  return limit.signal
})
