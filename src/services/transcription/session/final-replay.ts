import { pause } from '../clock'
import { describeFailure } from '../failures'
import type { StartOptions } from '../records'
import { closeTranscriber, CONNECT_TIMEOUT_MS, fetchTokenWithTimeout } from '../speech/connect'
import { MAX_BUFFERED_AUDIO_MS, type ReconnectBacklog } from '../speech/reconnect-backlog'
import type { Transcriber } from '../speech/transcriber'
import type { Core } from './core'
import { sendAudio, type SpeechLine } from './speech-line'

const FINAL_FLUSH_TICK_MS = 100
/** A page in the background ticks rarely, and must not send much at once when it does. */
const FINAL_FLUSH_MAX_STEP_MS = 1_000

type Ending = 'sent' | 'calledOff'

/** At the end of a session, sends the audio that still waits, at the pace in which it was spoken. */
export function createFinalReplay(core: Core, line: SpeechLine, backlog: ReconnectBacklog) {
  const { clock } = core.platform
  let current: { session: number; ending: Promise<Ending> } | null = null
  let endWaitForNetwork = () => {}

  const isUnderWay = () => current?.session === line.sessionGeneration()

  async function replay(goesOn: () => boolean): Promise<Ending> {
    console.log(`[tx] ending, sending the last ${Math.round(backlog.bufferedMs())}ms of buffered audio`)
    if (!core.platform.isOnline()) await new Promise<void>((resolve) => (endWaitForNetwork = resolve))
    const deadline = clock.now() + MAX_BUFFERED_AUDIO_MS
    let ownConnection: Transcriber | null = null
    for (let tickedAt = clock.now(); !backlog.isEmpty() && tickedAt < deadline;) {
      await pause(clock, FINAL_FLUSH_TICK_MS)
      if (!goesOn()) break
      const creditMs = Math.min(clock.now() - tickedAt, FINAL_FLUSH_MAX_STEP_MS)
      tickedAt = clock.now()
      const { state } = core
      if (state.name === 'idle' || state.name === 'error') break
      if (state.name === 'running' || state.name === 'paused') {
        if (!drain(state.transcriber, creditMs)) core.dispatch({ type: 'SOCKET_CLOSED' })
      } else if (state.name === 'pausedStale' || state.name === 'transcriptionUnavailable') {
        ownConnection ??= await connectOnceMore(state.getToken)
        if (!ownConnection || !drain(ownConnection, creditMs)) break
      }
    }
    if (goesOn() && !backlog.isEmpty()) {
      console.warn(`[tx] ending without ${Math.round(backlog.bufferedMs())}ms of buffered audio`)
    }
    if (ownConnection) await closeTranscriber(ownConnection, true, clock)
    return goesOn() ? 'sent' : 'calledOff'
  }

  const drain = (transcriber: Transcriber, creditMs: number) =>
    backlog.drain(creditMs, (chunk) => sendAudio(transcriber, chunk))

  /** The session has closed everything, but still owes the service what it heard before. */
  async function connectOnceMore(getToken: StartOptions['getToken']) {
    try {
      const token = await fetchTokenWithTimeout(getToken, clock)
      return await line.connectTranscriber(token, CONNECT_TIMEOUT_MS, backlog.isEmpty)
    } catch (failure) {
      console.warn('[tx] the buffered audio could not be sent:', describeFailure(failure))
      return null
    }
  }

  return {
    isUnderWay,
    /** A second call waits for the same replay. `calledOff`: the session was resumed, or a new one has begun. */
    run() {
      if (current && isUnderWay()) return current.ending
      const own = { session: line.sessionGeneration(), ending: Promise.resolve<Ending>('sent') }
      current = own
      own.ending = replay(() => current === own && isUnderWay()).finally(() => {
        if (current === own) current = null
      })
      return own.ending
    },
    /** What still waits stays for the session, which goes on. */
    callOff() {
      current = null
      endWaitForNetwork()
    },
    /** The network is back, or nobody waits for it any more. */
    endWait: () => endWaitForNetwork(),
  }
}
