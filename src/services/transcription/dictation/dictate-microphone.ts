import { stopMediaStream } from '@/utils/media-stream'
import { createAdaptiveLevelMeter } from '../audio/level-meter'
import { lastChunks } from '../audio/mic-chain'
import type { OpenMicrophone } from '../audio/open-microphone'
import { reacquireMicrophone } from '../audio/reacquire-microphone'
import { watchMicTrack } from '../audio/watch-mic-track'
import { ignoreFailure } from '../failures'
import type { EnginePlatform } from '../platform'
import type { PcmChunk } from '../records'

export type DictatePlatform = Pick<
  EnginePlatform,
  'clock' | 'createAudioContext' | 'createMicChain' | 'openMicrophone' | 'openSocket'
>

/** The microphone of one dictation, replaced when it is unplugged. */
export function openDictateMicrophone(
  platform: DictatePlatform,
  onChunk: (chunk: PcmChunk, level: number) => void,
) {
  const dictation = new AbortController()
  const meter = createAdaptiveLevelMeter()
  let wasLost = false
  let turnOff = async () => {}

  async function listen({ stream }: OpenMicrophone) {
    const ended = new AbortController()
    const over = AbortSignal.any([dictation.signal, ended.signal])
    const atEnd = (close: () => unknown) => {
      if (over.aborted) ignoreFailure(close)
      else over.addEventListener('abort', () => ignoreFailure(close))
    }
    atEnd(() => stopMediaStream(stream))
    if (over.aborted) return
    const context = platform.createAudioContext(stream)
    atEnd(() => context.close())
    let readInputLevel = () => 0
    const chain = await platform.createMicChain(context, stream, (chunk) => {
      if (!over.aborted) onChunk(chunk, meter.observe(readInputLevel()))
    })
    ;({ readInputLevel } = chain)
    atEnd(chain.cleanup)
    turnOff = async () => {
      stopMediaStream(stream)
      if (!over.aborted) await lastChunks(new Promise(chain.whenHandedOver), platform.clock)
    }
    const onEnded = () => {
      wasLost = true
      ended.abort()
      void replace()
    }
    watchMicTrack(stream, { onEnded, onMuted: () => {}, onUnmuted: () => {} })
  }

  async function replace() {
    const next = await reacquireMicrophone(platform.openMicrophone, dictation.signal, platform.clock)
    if (next) await listen(next).catch(() => {})
  }

  return {
    /** Rejects when there is none, or the clinician refuses. */
    opened: platform.openMicrophone().then(listen),
    /** Some of what was said may not have been heard. */
    wasLost: () => wasLost,
    /** The microphone is off at once. What it has heard by then may still be on its way to a busy page. */
    finish: () => turnOff().finally(() => dictation.abort()),
    close: () => dictation.abort(),
  }
}
