import type { LiveTranscriptLine } from './records'

type Lines = readonly LiveTranscriptLine[]

/** A backend may round the time of a line. */
const isSameMoment = (one: LiveTranscriptLine, other: LiveTranscriptLine) =>
  Math.abs(one.timestamp - other.timestamp) < 1

/** Everything that was said, whichever window saved it. */
export function mergeTranscripts(stored: Lines, own: Lines) {
  const missing = new Set(own)
  const byText = linesByText(own)
  const known = stored.map((line) => {
    const same = byText.get(line.text)?.find((each) => missing.has(each) && isSameMoment(each, line))
    return same && missing.delete(same) ? same : line
  })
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
