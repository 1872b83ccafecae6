import { literals, normalize, patterns } from './dictionary'

/**
 * Replays and recorded clicks show only what Halvend itself wrote: a text of the text tables stays readable,
 * what was filled into one is masked, and every other text is masked whole. So a new screen is covered without
 * anybody thinking of it.
 */

/** The mask is asked for every text node of a page, again and again. */
const MAX_REMEMBERED_TEXTS = 5000
/** An answer that is being written grows with every word: remembering each state of it would fill the memory. */
const LONGEST_REMEMBERED_TEXT = 500

const masked = new Map<string, string>()

export function maskReplayText(text: string): string {
  if (text.trim() === '') return text
  const known = masked.get(text)
  if (known !== undefined) return known
  const result = mask(text)
  if (text.length <= LONGEST_REMEMBERED_TEXT) {
    if (masked.size >= MAX_REMEMBERED_TEXTS) masked.clear()
    masked.set(text, result)
  }
  return result
}

function mask(text: string) {
  const normalized = normalize(text)
  if (literals.has(normalized)) return text
  for (const { fixedParts, whole } of patterns) {
    const match = holdsInOrder(normalized, fixedParts) ? whole.exec(text) : null
    if (match) return maskCaptures(text, match)
  }
  return maskAll(text)
}

const maskAll = (text: string) => text.replace(/\S/g, '*')

function maskCaptures(text: string, match: RegExpExecArray) {
  let result = ''
  let keptFrom = 0
  for (const capture of match.indices?.slice(1) ?? []) {
    if (!capture) continue
    const [start, end] = capture
    result += text.slice(keptFrom, start) + maskAll(text.slice(start, end))
    keptFrom = end
  }
  return result + text.slice(keptFrom)
}

/** Cheap even for a whole note: a pattern is tried only where all its words stand in their places. */
function holdsInOrder(text: string, parts: string[]) {
  if (!text.startsWith(parts[0] ?? '') || !text.endsWith(parts.at(-1) ?? '')) return false
  let from = 0
  for (const part of parts) {
    const at = text.indexOf(part, from)
    if (at < 0) return false
    from = at + part.length
  }
  return true
}
