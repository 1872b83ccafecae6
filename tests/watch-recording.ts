import type { Page } from '@playwright/test'
import { byVoice } from '../src/services/transcription/speech/by-voice.ts'
import { speechMessageSchema, type SpeechTurn } from '../src/services/transcription/speech/messages.ts'

type Heard =
  | { kind: 'turn'; connection: string; message: unknown }
  | { kind: 'goodbye'; connection: string }
  | { kind: 'audio'; base64: string }

/**
 * One for each speaker in a turn. A connection that broke in the middle of one leaves it as it was on screen. Behind the last line
 * of a broken connection the service may have said words that never arrived.
 */
type Line = { text: string; isBeforeBreak: boolean }

declare global {
  /** How the page tells the test; settles when the test knows. */
  var tellTest: (id: string, heard: Heard) => Promise<void>
}

/**
 * Follows a page from outside, over reloads: every word that the speech service told it, and every sample that its
 * microphone gave. That is what a recording without a pause must hold. Call it before the page is opened.
 */
export async function watchRecording(page: Page) {
  const heard = new Map<string, Heard>()
  await page.exposeFunction('tellTest', (id: string, what: Heard) => void heard.set(id, what))
  await page.addInitScript(watchPage)

  return {
    lines: () => linesOf([...heard.values()]),
    audio: () =>
      Buffer.concat(
        [...heard.values()].map((it) => Buffer.from(it.kind === 'audio' ? it.base64 : '', 'base64')),
      ),
  }
}

function linesOf(heard: Heard[]): Line[] {
  const connections = new Map<string, SpeechTurn[]>()
  for (const it of heard) {
    if (it.kind !== 'turn') continue
    const message = speechMessageSchema.parse(it.message)
    if (message.type !== 'Turn') continue
    const turns = connections.get(it.connection) ?? []
    if (turns.at(-1)?.isOver === false) turns.pop()
    turns.push(message)
    connections.set(it.connection, turns)
  }
  const ended = new Set(heard.flatMap((it) => (it.kind === 'goodbye' ? [it.connection] : [])))
  return [...connections].flatMap(([connection, turns]) => {
    // The page takes the last words of a broken connection as they are.
    const lines = turns.flatMap((turn) => byVoice({ ...turn, isOver: true }))
    return lines.map((line) => ({
      text: line.transcript,
      isBeforeBreak: line === lines.at(-1) && !ended.has(connection),
    }))
  })
}

/** Runs in the page before its own code, and hears everything just before the page does. */
function watchPage() {
  // What was on its way to the test when the page was left comes with the next page.
  const untold = new Map<string, Heard>(JSON.parse(sessionStorage.getItem('untold') ?? '[]'))
  const tell = (id: string, heard: Heard) => void tellTest(id, heard).then(() => untold.delete(id))
  for (const [id, heard] of untold) tell(id, heard)
  addEventListener('pagehide', () => sessionStorage.setItem('untold', JSON.stringify([...untold])))

  function note(heard: Heard) {
    const id = crypto.randomUUID()
    untold.set(id, heard)
    tell(id, heard)
  }

  globalThis.WebSocket = class extends WebSocket {
    constructor(address: string | URL) {
      super(address)
      const connection = crypto.randomUUID()
      this.addEventListener('message', ({ data }) => {
        const message = JSON.parse(data)
        const { type, words } = message
        const isRepeated = words?.at(-1)?.end <= this.#repeatedMs
        if (type === 'Turn' && !isRepeated) note({ kind: 'turn', connection, message })
        if (type === 'Termination') note({ kind: 'goodbye', connection })
      })
    }
    /** A connection that has just been opened first hears a voice again, to know it. Its words are no news. */
    #repeatedMs = 0
    #isJustOpened = false
    override send(data: string | ArrayBuffer) {
      super.send(data)
      if (typeof data !== 'string') this.#repeatedMs += this.#isJustOpened ? data.byteLength / 32 : 0
      else if (data.includes('keyterms_prompt')) {
        this.#isJustOpened = true
        queueMicrotask(() => (this.#isJustOpened = false))
      }
    }
  }
  globalThis.AudioWorkletNode = class extends AudioWorkletNode {
    constructor(context: BaseAudioContext, name: string) {
      super(context, name)
      // Until it is closed, a microphone goes on giving samples behind the press that ended the recording.
      let isOver = false
      this.port.addEventListener('message', ({ data }: MessageEvent<{ data?: ArrayBuffer }>) => {
        if (!data.data) isOver = true
        else if (!isOver)
          note({ kind: 'audio', base64: btoa(String.fromCharCode(...new Uint8Array(data.data))) })
      })
    }
  }
}
