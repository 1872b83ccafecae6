import type { LiveTranscriptLine, LiveVisit } from './records'

type Lines = readonly LiveTranscriptLine[]

/** A backend may round the time of a line. */
const isSameMoment = (one: LiveTranscriptLine, other: LiveTranscriptLine) =>
  Math.abs(one.timestamp - other.timestamp) < 1

/** Lines that are saved while they are still being spoken have half a millisecond, finished ones whole ones. */
export const beginningTime = (nowMs: number) => (nowMs + 0.5) / 1_000
const isBeginning = ({ timestamp }: LiveTranscriptLine) => Math.abs(((timestamp * 1_000) % 1) - 0.5) < 0.1

/**
 * Everything that was said, whichever window saved it. What is known here to have gone on takes the place of its stored
 * beginning. A beginning that is not stored any more has gone on in another window.
 */
export function mergeTranscripts(stored: Lines, own: Lines, partialTurn: LiveVisit['partialTurn'] = null) {
  const continued = new Set([...own.map(({ begunAt }) => begunAt), partialTurn?.timestamp])
  const missing = new Set(own)
  const byText = linesByText(own)
  const known = stored.flatMap((line) => {
    const same = byText.get(line.text)?.find((each) => missing.has(each) && isSameMoment(each, line))
    if (same && missing.delete(same)) return [same]
    return continued.has(line.timestamp) ? [] : [line]
  })
  for (const line of missing) if (isBeginning(line)) missing.delete(line)
  const isStored = missing.size === 0
  const transcript = isStored
    ? known
    : [...known, ...missing].toSorted((one, other) => one.timestamp - other.timestamp)
  return { transcript: isSame(transcript, own) ? own : transcript, isStored }
}

function linesByText(lines: Lines) {
  const byText = new Map<string, LiveTranscriptLine[]>()
  for (const line of lines) {
    const same = byText.get(line.text)
    if (same) same.push(line)
    else byText.set(line.text, [line])
  }
  return byText
}

const isSame = (one: Lines, other: Lines) =>
  one.length === other.length && one.every((line, index) => line === other[index])
