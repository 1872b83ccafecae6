import { pause } from '../clock'
import { classifyStartError, isMicError } from '../failures'
import { CONNECT_TIMEOUT_MS, RETRY_CONNECT_TIMEOUT_MS } from '../speech/connect'
import type { Capture } from './capture'
import type { Core } from './core'
import type { StateOf } from './session-state'

const CONNECT_RETRY_DELAYS_MS = [500, 1_000]

/** Tries to connect three times. A microphone that fails is not tried again: the user has to act. */
export async function connectWithRetries(core: Core, capture: Capture, flow: StateOf<'connecting'>) {
  const { clock, isOnline } = core.platform
  let limitMs = CONNECT_TIMEOUT_MS
  for (const retryDelayMs of [...CONNECT_RETRY_DELAYS_MS, null]) {
    const outcome = await capture.openCapture(flow, limitMs)
    if (typeof outcome === 'string') return
    const { failure, socketReached } = outcome
    const error = classifyStartError(failure, { online: isOnline(), socketReached })
    if (retryDelayMs === null || isMicError(error)) {
      core.dispatch({ type: 'CONNECT_FAILED', flowId: flow.flowId, error })
      return
    }
    await pause(clock, retryDelayMs)
    limitMs = RETRY_CONNECT_TIMEOUT_MS
  }
}
