import { describeFailure } from '../failures'
import type { StartOptions } from '../records'
import { CONNECT_TIMEOUT_MS, fetchTokenWithTimeout } from '../speech/connect'
import type { Core } from './core'
import type { SpeechLine } from './speech-line'

/** The last one repeats until a connection stands. */
const RECONNECT_DELAYS_MS = [1_000, 2_000, 4_000, 8_000, 15_000]

/** Restores a lost connection, for as long as the session is `reconnecting`. */
export function createReconnection(core: Core, line: SpeechLine) {
  const { clock } = core.platform
  let failedAttempts = 0
  let latestAttempt = 0
  let attemptUnderWay: number | null = null
  let callOffNextAttempt = () => {}

  function scheduleAttempt() {
    callOffNextAttempt()
    const delayMs = RECONNECT_DELAYS_MS[failedAttempts] ?? RECONNECT_DELAYS_MS.at(-1) ?? 0
    callOffNextAttempt = clock.after(delayMs, tryToReconnect)
  }

  /** The attempt that is under way goes on, unless it is to be superseded. */
  function tryToReconnect({ supersede = false } = {}) {
    const { state } = core
    if (state.name !== 'reconnecting') return
    if (attemptUnderWay === latestAttempt && !supersede) return
    callOffNextAttempt()
    latestAttempt += 1
    void attempt(state.getToken, latestAttempt)
  }

  async function attempt(getToken: StartOptions['getToken'], own: number) {
    const isStale = () => core.state.name !== 'reconnecting' || own !== latestAttempt
    attemptUnderWay = own
    try {
      const token = await fetchTokenWithTimeout(getToken, clock)
      const transcriber = isStale() ? null : await line.connectTranscriber(token, CONNECT_TIMEOUT_MS, isStale)
      if (transcriber && !core.dispatch({ type: 'RECONNECTED', transcriber })) transcriber.close()
    } catch (failure) {
      if (isStale()) return
      console.warn('[tx] reconnect attempt failed:', describeFailure(failure))
      failedAttempts += 1
      scheduleAttempt()
    } finally {
      if (attemptUnderWay === own) attemptUnderWay = null
    }
  }

  return {
    begin() {
      failedAttempts = 0
      scheduleAttempt()
    },
    tryToReconnect,
    end() {
      callOffNextAttempt()
      latestAttempt += 1
    },
  }
}

export type Reconnection = ReturnType<typeof createReconnection>
