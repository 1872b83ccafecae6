import { describeFailure } from '../failures'
import type { PcmChunk, StartOptions } from '../records'
import { createAnswerWatch } from '../speech/answer-watch'
import { closeTranscriber, connectWithTimeout, fetchTokenWithTimeout } from '../speech/connect'
import { createOwedAudio } from '../speech/owed-audio'
import { createSpeechContext } from '../speech/speech-context'
import { speechAddress, visitStreamSettings } from '../speech/stream-settings'
import { createTakeover } from '../speech/takeover'
import { createTranscriber, type SpeechTurn, type Transcriber } from '../speech/transcriber'
import type { Core } from './core'

/**
 * The session's line to the speech service: one connection after the other, one story. It alone holds the audio that
 * still waits for words. Whoever gives up a connection calls `hangUp`, and what it had no words for goes to the next.
 */
export function createSpeechLine(core: Core) {
  const { clock, openSocket } = core.platform
  const audio = createOwedAudio()
  const answers = createAnswerWatch()
  const context = createSpeechContext((update) => {
    if (core.state.name === 'running') core.state.transcriber.updateConfiguration(update)
  })
  let latest: Transcriber | undefined
  let lastWords = Promise.resolve()
  const takeover = createTakeover(clock, () => core.dispatch({ type: 'TOKEN_REFRESH_NEEDED' }))

  function handleTurn(speechTurn: SpeechTurn) {
    if (speechTurn.transcript.trim() === '') return
    const turn = context.toLiveTurn(speechTurn, clock.now() / 1_000)
    core.emit('turn', turn)
    if (speechTurn.end_of_turn && core.state.name !== 'idle') context.learnFrom(turn, core.options)
  }

  const listeners = {
    onTurn: handleTurn,
    onAnswer(untilMs: number) {
      audio.answered(untilMs)
      answers.answered()
    },
    onError(error: Error) {
      console.error('[tx] transcriber error event:', describeFailure(error))
      core.emit('error', error)
    },
    onClose() {
      console.log('[tx] transcriber close event fired')
      core.dispatch({ type: 'SOCKET_CLOSED' })
    },
  }

  /** Rejects when no connection stands in time, or nobody waits for it any more. */
  async function connect(token: string, limitMs: number, signal: AbortSignal): Promise<Transcriber> {
    signal.throwIfAborted()
    const transcriber = createTranscriber(
      openSocket(speechAddress(token, visitStreamSettings(core.options.diarize ?? true))),
      listeners,
    )
    try {
      await connectWithTimeout(transcriber, limitMs, clock)
      await lastWords
      signal.throwIfAborted()
    } catch (failure) {
      transcriber.close()
      throw failure
    }
    latest = transcriber
    answers.connected()
    takeover.connected()
    transcriber.updateConfiguration(context.buildConfigurationUpdate(core.options))
    return transcriber
  }

  function send(transcriber: Transcriber, creditMs: number) {
    return audio.send(creditMs, (chunk) => {
      try {
        transcriber.sendAudio(chunk)
        return true
      } catch (failure) {
        console.warn('[tx] sendAudio threw — assuming socket closed:', describeFailure(failure))
        return false
      }
    })
  }

  /** A graceful end first gets the last words. A recorder has all of the audio anyway. */
  function hangUp(transcriber: Transcriber, isGraceful: boolean) {
    takeover.callOff()
    lastWords = closeTranscriber(transcriber, isGraceful, clock).then(() => {
      audio.recall()
      if (core.options.recordAudio) audio.clear()
    })
    return lastWords
  }

  return {
    begin({ recovering = false, earlierAudio = [] }: StartOptions) {
      context.begin(recovering)
      if (!recovering) audio.clear()
      for (const chunk of earlierAudio) audio.add(chunk)
    },
    fetchToken: () => fetchTokenWithTimeout(core.options.getToken, clock),
    connect,
    hangUp,
    /** Settles when the connections that were hung up have told all. */
    lastWords: () => lastWords,
    hear: audio.add,
    send,
    /** Somebody speaks, and no words come. */
    isDead: answers.heard,
    /** What the open connection has got now was speech, or silence. */
    gaveSpeech: takeover.heard,
    waitingMs: audio.waitingMs,
    /** What would be missing in the transcript now. A recorder has all of it anyway. */
    owedAudio: (): PcmChunk[] => (core.options.recordAudio ? [] : audio.chunks()),
    /** The session is over, whatever a connection still had to say. */
    end() {
      latest?.close()
      audio.clear()
    },
  }
}

export type SpeechLine = ReturnType<typeof createSpeechLine>
