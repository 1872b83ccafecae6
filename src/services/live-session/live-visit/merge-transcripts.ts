import type { LiveTranscriptLine } from './records'

type Lines = readonly LiveTranscriptLine[]

/** A backend may round the time of a line. */
const isSameMoment = (one: LiveTranscriptLine, other: LiveTranscriptLine) =>
  Math.abs(one.timestamp - other.timestamp) < 1

/** Who said it may be known on one side only. */
export const isSameLine = (one: LiveTranscriptLine, other: LiveTranscriptLine) =>
  one.text === other.text && isSameMoment(one, other)

/**
 * Everything that was said, whichever window saved it. Who said it may have been corrected since: here, unless the line
 * was `saved` as it is, else in another window.
 */
export function mergeTranscripts(stored: Lines, own: Lines, saved: Lines = []) {
  const missing = new Set(own)
  const savedLines = new Set(saved)
  const byText = linesByText(own)
  const known = stored.map((line) => {
    const same = byText.get(line.text)?.find((each) => missing.has(each) && isSameMoment(each, line))
    if (!same || !missing.delete(same)) return line
    const isCorrectedElsewhere = same.speaker !== line.speaker && savedLines.has(same)
    return isCorrectedElsewhere ? { ...same, speaker: line.speaker } : same
  })
  const isStored =
    missing.size === 0 && known.every(({ speaker }, index) => speaker === stored[index]?.speaker)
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
