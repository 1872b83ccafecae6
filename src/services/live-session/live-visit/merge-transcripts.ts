import type { LiveTranscriptLine } from './records'

type Lines = readonly LiveTranscriptLine[]

/** A backend may round the time of a line. */
const isSameMoment = (one: LiveTranscriptLine, other: LiveTranscriptLine) =>
  Math.abs(one.timestamp - other.timestamp) < 1

interface Beginnings {
  /** Times of lines that were still being spoken when this page sent them. */
  unfinished?: readonly number[]
  /** Read from the backend, where it may have been unfinished. */
  lastKnown?: LiveTranscriptLine
}

/** Everything that was said, whichever window saved it. Finished lines take the place of their beginnings. */
export function mergeTranscripts(stored: Lines, own: Lines, { unfinished = [], lastKnown }: Beginnings = {}) {
  const missing = new Set(own)
  const byText = linesByText(own)
  const known = stored.flatMap((line, index) => {
    const same = byText.get(line.text)?.find((each) => missing.has(each) && isSameMoment(each, line))
    if (same && missing.delete(same)) return [same]
    const isBeginning = index === stored.length - 1 && unfinished.includes(line.timestamp)
    return isBeginning ? [] : [line]
  })
  if (lastKnown) missing.delete(lastKnown)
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
