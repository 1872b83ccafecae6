import { pcmDurationMs, peakOfPcm16, TARGET_SAMPLE_RATE } from '../audio/pcm'
import { QUIET_PEAK_THRESHOLD } from '../audio/silence-detectors'
import type { PcmChunk, OwedChunk } from '../records'

/** A quarter of a gigabyte, as much as recorded audio may take: more than two hours without any silence. */
const MAX_BUFFERED_AUDIO_MS = 8_388_608
/** Silence that tells two turns apart: where the service knows voices, it waits up to 768 ms for the next word. */
const BETWEEN_TURNS_MS = 800
const SILENCE: PcmChunk = new Int16Array((BETWEEN_TURNS_MS * TARGET_SAMPLE_RATE) / 1_000).buffer

interface Entry extends OwedChunk {
  durationMs: number
  isQuiet: boolean
  /** Who has it, and the time of that connection at its end; undefined while it waits. */
  heard?: { by: object; atMs: number }
}

/**
 * All audio of a session that the speech service still owes words for, in the order of speech: first what the open
 * connection has, then what waits for one. It goes out at the pace of the credit that it is given, because the
 * service refuses audio that comes faster than it was spoken. Left out is only the oldest beyond the limit, and
 * silence beyond what separates two turns.
 */
export function createOwedAudio(limitMs = MAX_BUFFERED_AUDIO_MS) {
  let entries: Entry[] = []
  /** Nobody has spoken for so long. */
  let quietMs = Infinity
  let isAfterGap = false
  let latestAt = 0
  let totalMs = 0

  const lengthOf = (some: Entry[]) => some.reduce((sum, { durationMs }) => sum + durationMs, 0)

  function leaveOut(index: number) {
    const [entry] = entries.splice(index, 1)
    totalMs -= entry?.durationMs ?? 0
  }

  function add(
    chunk: PcmChunk,
    now: number,
    durationMs = pcmDurationMs(chunk.byteLength / 2),
    peak = peakOfPcm16(chunk),
  ) {
    const isQuiet = peak < QUIET_PEAK_THRESHOLD
    // The clock may be set back while somebody speaks, and a busy page gets much at once.
    latestAt = Math.max(latestAt + 1, now)
    const saidAt = latestAt
    // A long silence needs no words, and will be left out wherever it waits.
    const latest = entries.at(-1)
    if (latest?.isQuiet && quietMs - latest.durationMs >= BETWEEN_TURNS_MS) leaveOut(entries.length - 1)
    // It has taken no time, so it needs none to go out.
    if (isAfterGap && quietMs < BETWEEN_TURNS_MS)
      entries.push({ chunk: SILENCE, durationMs: 0, isQuiet: true, saidAt })
    isAfterGap = false
    entries.push({ chunk, durationMs, isQuiet, saidAt })
    quietMs = isQuiet ? quietMs + durationMs : 0
    totalMs += durationMs
    while (totalMs > limitMs && entries.length > 1) leaveOut(0)
  }

  /** What an earlier page had no words for goes out before what was said later. */
  function addEarlier(chunks: OwedChunk[]) {
    const earlier = chunks.map(({ chunk, saidAt }): Entry => {
      const isQuiet = peakOfPcm16(chunk) < QUIET_PEAK_THRESHOLD
      return { chunk, saidAt, isQuiet, durationMs: pcmDurationMs(chunk.byteLength / 2) }
    })
    const isLater = ({ saidAt, heard }: Entry) => !heard && saidAt > (earlier[0]?.saidAt ?? 0)
    const next = entries.findIndex(isLater)
    const place = next < 0 ? entries.length : next
    // Whoever speaks next may be somebody else.
    if (next < 0 && earlier.length > 0) quietMs = 0
    entries = [...entries.slice(0, place), ...earlier, ...entries.slice(place)]
    totalMs = lengthOf(entries)
  }

  /** Silence needs no answer. */
  function forgetSilence() {
    while (entries[0]?.isQuiet && entries[0].heard) leaveOut(0)
  }

  /**
   * What one connection has of it. It hears first what those before it had no words for. How far it has come is its own
   * affair: none that ends late takes anything from the next.
   */
  function share() {
    const own = {}
    let creditMs = 0
    let silenceMs = 0
    const next = () => entries.find(({ heard }) => heard?.by !== own)

    return {
      /**
       * `send` gives the time of the connection at the end of the chunk, or nothing when it takes no more. What was not
       * sent stays, and the answer is false.
       */
      send(addedCreditMs: number, send: (chunk: PcmChunk, saidAt: number) => number | undefined) {
        creditMs += addedCreditMs
        for (let entry = next(); entry; entry = next()) {
          const { chunk, durationMs, isQuiet, saidAt } = entry
          const isLate = entry !== entries.at(-1)
          if (isLate && isQuiet && silenceMs >= BETWEEN_TURNS_MS) {
            leaveOut(entries.indexOf(entry))
            continue
          }
          if (creditMs < durationMs) return true
          const atMs = send(chunk, saidAt)
          if (atMs === undefined) return false
          silenceMs = isQuiet ? silenceMs + durationMs : 0
          creditMs -= durationMs
          entry.heard = { by: own, atMs }
        }
        creditMs = 0
        forgetSilence()
        return true
      },

      /** The time of the connection at the end of the first chunk that it still owes words for. */
      owedFromMs: () => entries.find(({ heard }) => heard?.by === own)?.heard?.atMs ?? Infinity,

      /** Everything that it had heard by then has its words, or has none. */
      answered(untilMs: number) {
        entries = entries.filter(({ heard }) => heard?.by !== own || heard.atMs > untilMs)
        totalMs = lengthOf(entries)
      },

      /** No words will come any more. */
      end() {
        for (const entry of entries) if (entry.heard?.by === own) entry.heard = undefined
      },
    }
  }

  return {
    add,
    addEarlier,
    /** Some sound is missing before the next one: somebody else may speak. Silence keeps their words apart. */
    leaveGap: () => void (isAfterGap = true),
    share,
    clear() {
      entries = []
      totalMs = 0
      quietMs = Infinity
      latestAt = 0
    },
    chunks: (): OwedChunk[] => entries.map(({ chunk, saidAt }) => ({ chunk, saidAt })),
    waitingMs: () => lengthOf(entries.filter(({ heard }) => !heard)),
  }
}

export type OwedAudio = ReturnType<typeof createOwedAudio>
