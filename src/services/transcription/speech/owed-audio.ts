import { pcmDurationMs, peakOfPcm16 } from '../audio/pcm'
import { QUIET_PEAK_THRESHOLD } from '../audio/silence-detectors'
import type { PcmChunk } from '../records'

export const MAX_BUFFERED_AUDIO_MS = 120_000
/** Silence that still tells two turns apart. */
const MAX_REPLAY_SILENCE_MS = 600

interface Entry {
  chunk: PcmChunk
  durationMs: number
  isQuiet: boolean
  /** When the connection that has it had heard it all; undefined while it waits. */
  heardAtMs?: number
}

/**
 * All audio of a session that the speech service still owes words for, in the order of speech: first what the open
 * connection has, then what waits for one. It goes out at the pace of the credit that it is given, because the
 * service refuses audio that comes faster than it was spoken. Left out is only the oldest beyond the limit, and
 * silence beyond what separates two turns.
 */
export function createOwedAudio(limitMs = MAX_BUFFERED_AUDIO_MS) {
  let entries: Entry[] = []
  /** So many of them were sent. */
  let sent = 0
  let sentMs = 0
  let creditMs = 0
  let silenceMs = 0

  const lengthOf = (some: Entry[]) => some.reduce((sum, { durationMs }) => sum + durationMs, 0)

  function forgetFirst(count: number) {
    entries.splice(0, count)
    sent = Math.max(0, sent - count)
  }

  /** The connection has answered everything that it had heard by then. */
  function answered(untilMs: number) {
    const next = entries.findIndex(({ heardAtMs = Infinity }) => heardAtMs > untilMs)
    forgetFirst(next === -1 ? sent : next)
  }

  /** Silence needs no answer. */
  function forgetSilence() {
    while (sent > 0 && entries[0]?.isQuiet) forgetFirst(1)
  }

  function add(chunk: PcmChunk, durationMs = pcmDurationMs(chunk.byteLength / 2), peak = peakOfPcm16(chunk)) {
    entries.push({ chunk, durationMs, isQuiet: peak < QUIET_PEAK_THRESHOLD })
    while (lengthOf(entries) > limitMs && entries.length > 1) forgetFirst(1)
  }

  /**
   * The connection is over: the next one hears first what this one had no words for. Times count from what that one has
   * heard before.
   */
  function recall(heardBeforeMs = 0) {
    for (const entry of entries) entry.heardAtMs = undefined
    sent = 0
    sentMs = heardBeforeMs
    creditMs = 0
    silenceMs = 0
  }

  return {
    add,

    /** False when sending failed; what was not sent stays. Each chunk goes with the time of the connection at its end. */
    send(addedCreditMs: number, send: (chunk: PcmChunk, heardAtMs: number) => boolean) {
      creditMs += addedCreditMs
      for (let entry = entries[sent]; entry; entry = entries[sent]) {
        const { chunk, durationMs, isQuiet } = entry
        const isLate = sent < entries.length - 1
        const silenceWithIt = isQuiet ? silenceMs + durationMs : 0
        if (isLate && silenceWithIt > MAX_REPLAY_SILENCE_MS) {
          entries.splice(sent, 1)
          continue
        }
        if (creditMs < durationMs) return true
        if (!send(chunk, sentMs + durationMs)) return false
        silenceMs = silenceWithIt
        creditMs -= durationMs
        sentMs += durationMs
        entry.heardAtMs = sentMs
        sent += 1
      }
      creditMs = 0
      forgetSilence()
      return true
    },

    answered,
    recall,
    clear: () => forgetFirst(entries.length),

    chunks: () => entries.map(({ chunk }) => chunk),
    waitingMs: () => lengthOf(entries.slice(sent)),
  }
}
