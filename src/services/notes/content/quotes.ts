import { parseHtml } from '@/utils/markup/parse-html'
import { textsIn } from '@/utils/markup/texts-in'
import { sanitizeNoteHtml } from './sanitize'

/** Where quoted words stand in a text, so that they can be marked while an instruction about them is worked on. */

/** The class of the element around them. */
export const TEXT_WAVE_CLASS = 'text-wave'

interface Range {
  start: number
  /** The first place after it. */
  end: number
}

interface WaveSegment {
  text: string
  isWave: boolean
}

/** One range for each quote, in their order; nothing when one of them cannot be found. */
export function findQuoteRanges(text: string, quotes: readonly string[]): Range[] | undefined {
  const ranges: Range[] = []
  for (const quote of quotes) {
    const start = quote ? text.indexOf(quote, ranges.at(-1)?.end) : -1
    if (start < 0) return undefined
    ranges.push({ start, end: start + quote.length })
  }
  return ranges
}

/** Cuts a piece of the text, which begins at `offset`, into marked and other words. */
function splitByQuoteRanges(piece: string, offset: number, ranges: readonly Range[]): WaveSegment[] {
  const segments: WaveSegment[] = []
  const addUpTo = (end: number, isWave: boolean) => {
    if (end > at) segments.push({ text: piece.slice(at, end), isWave })
    at = Math.max(at, end)
  }
  let at = 0
  for (const { start, end } of ranges) {
    const clippedEnd = Math.min(end - offset, piece.length)
    if (clippedEnd <= Math.max(start - offset, 0)) continue
    addUpTo(start - offset, false)
    addUpTo(clippedEnd, true)
  }
  addUpTo(piece.length, false)
  return segments
}

export function waveSegmentsOfQuotes(text: string, quotes: readonly string[]): WaveSegment[] | undefined {
  const ranges = findQuoteRanges(text, quotes)
  return ranges && splitByQuoteRanges(text, 0, ranges)
}

/** The sanitised HTML with the quotes marked; nothing when one of them cannot be found. */
export function highlightQuoteInHtml(html: string, quotes: readonly string[]): string | undefined {
  const body = parseHtml(sanitizeNoteHtml(html))
  const nodes = textsIn(body)
  const ranges = findQuoteRanges(nodes.map(({ data }) => data).join(''), quotes)
  if (!ranges) return undefined
  let offset = 0
  for (const node of nodes) {
    const segments = splitByQuoteRanges(node.data, offset, ranges)
    offset += node.data.length
    if (!segments.some(({ isWave }) => isWave)) continue
    node.replaceWith(...segments.map(({ text, isWave }) => (isWave ? waveOf(body, text) : text)))
  }
  return body.innerHTML
}

function waveOf({ ownerDocument }: HTMLElement, text: string) {
  const wave = ownerDocument.createElement('span')
  wave.className = TEXT_WAVE_CLASS
  wave.textContent = text
  return wave
}
