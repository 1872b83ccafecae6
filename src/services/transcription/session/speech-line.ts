import { describeFailure } from '../failures'
import type { PcmChunk } from '../records'
import { connectWithTimeout } from '../speech/connect'
import { createSpeechContext } from '../speech/speech-context'
import { speechAddress } from '../speech/stream-settings'
import { createTranscriber, type SpeechTurn, type Transcriber } from '../speech/transcriber'
import type { Core } from './core'

/** The session's line to the speech service: one connection after the other, one story. */
export function createSpeechLine(core: Core) {
  const { clock } = core.platform
  let sessionGeneration = 0
  const context = createSpeechContext((update) => {
    if (core.state.name === 'running') core.state.transcriber.updateConfiguration(update)
  })

  function handleTurn(speechTurn: SpeechTurn) {
    if (speechTurn.transcript.trim() === '') return
    const turn = context.toLiveTurn(speechTurn, clock.now() / 1_000)
    core.emit('turn', turn)
    if (speechTurn.end_of_turn && core.state.name !== 'idle') context.learnFrom(turn, core.options)
  }

  function handleError(error: Error) {
    console.error('[tx] transcriber error event:', describeFailure(error))
    core.emit('error', error)
  }

  function handleClose() {
    console.log('[tx] transcriber close event fired')
    core.dispatch({ type: 'SOCKET_CLOSED' })
  }

  /** Null when nobody waits for the connection any more. */
  async function connectTranscriber(
    token: string,
    limitMs: number,
    isStale: () => boolean,
  ): Promise<Transcriber | null> {
    const generation = sessionGeneration
    const inThisSession =
      <Detail extends unknown[]>(handle: (...detail: Detail) => void) =>
      (...detail: Detail) => {
        if (generation === sessionGeneration) handle(...detail)
      }
    const socket = core.platform.openSocket(speechAddress(token, core.options.diarize ?? true))
    const transcriber = createTranscriber(socket, {
      onTurn: inThisSession(handleTurn),
      onError: inThisSession(handleError),
      onClose: inThisSession(handleClose),
    })
    try {
      await connectWithTimeout(transcriber, limitMs, clock)
    } catch (failure) {
      transcriber.close()
      throw failure
    }
    if (isStale()) {
      transcriber.close()
      return null
    }
    transcriber.updateConfiguration(context.buildConfigurationUpdate(core.options))
    return transcriber
  }

  return {
    connectTranscriber,
    /** What older connections still have to say belongs to another session. */
    beginSession(recovering: boolean) {
      sessionGeneration += 1
      context.begin(recovering)
    },
    sessionGeneration: () => sessionGeneration,
  }
}

export type SpeechLine = ReturnType<typeof createSpeechLine>

export function sendAudio(transcriber: Transcriber, chunk: PcmChunk) {
  try {
    transcriber.sendAudio(chunk)
    return true
  } catch (failure) {
    console.warn('[tx] sendAudio threw — assuming socket closed:', describeFailure(failure))
    return false
  }
}
