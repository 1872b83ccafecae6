import { describeFailure } from '../failures'
import { closeTranscriber, CONNECT_TIMEOUT_MS, fetchTokenWithTimeout } from '../speech/connect'
import type { Core } from './core'
import type { StateOf } from './session-state'
import type { SpeechLine } from './speech-line'

/**
 * Replaces the connection before its token runs out. The old one hears nothing more and is asked for its last
 * turn at once; the new one takes over when that was told. What is said meanwhile waits in the backlog.
 */
export async function refreshToken(core: Core, line: SpeechLine, state: StateOf<'refreshing'>) {
  const { clock, reportTokenRefreshFailure } = core.platform
  const { flowId, getToken } = state
  const isStale = () => core.state.name !== 'refreshing' || core.state.flowId !== flowId
  const lastTurn = closeTranscriber(state.transcriber, true, clock)
  try {
    const token = await fetchTokenWithTimeout(getToken, clock)
    if (isStale()) return
    const transcriber = await line.connectTranscriber(token, CONNECT_TIMEOUT_MS, isStale)
    await lastTurn
    if (transcriber && !core.dispatch({ type: 'TOKEN_REFRESHED', flowId, transcriber })) transcriber.close()
  } catch (failure) {
    if (isStale()) return
    console.warn('[tx] token refresh failed:', describeFailure(failure))
    reportTokenRefreshFailure(failure)
    await lastTurn
    core.dispatch({ type: 'TOKEN_REFRESH_FAILED', flowId })
  }
}
