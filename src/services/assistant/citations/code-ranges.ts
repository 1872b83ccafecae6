import { isWithin, rangeOfMatch, uniteRanges, type TextRange } from './text-range'

const FENCE_LINE = /^ {0,3}(`{3,}|~{3,})(.*)$/gm
const BACKTICKS = /`+/g
const BLANK_LINE = /\n[ \t]*\n/

/** The code of a markdown text: fenced blocks, also one that is still being written, and code in a line. */
export function findCode(text: string): TextRange[] {
  const blocks = fencedBlocks(text)
  return uniteRanges([...blocks, ...codeSpans(text, blocks)])
}

function fencedBlocks(text: string): TextRange[] {
  const blocks: TextRange[] = []
  let open: { at: number; fence: string } | null = null
  for (const line of text.matchAll(FENCE_LINE)) {
    const { at, end } = rangeOfMatch(line)
    const [, fence = '', rest = ''] = line
    if (open === null) {
      // Three backticks with more of them behind are code within a line.
      if (fence.startsWith('~') || !rest.includes('`')) open = { at, fence }
    } else if (fence.startsWith(open.fence) && rest.trim() === '') {
      blocks.push({ at: open.at, end })
      open = null
    }
  }
  return open === null ? blocks : [...blocks, { at: open.at, end: text.length }]
}

/** A run of backticks goes with the next one of its length, unless a paragraph ends between them. */
function codeSpans(text: string, blocks: readonly TextRange[]): TextRange[] {
  const runs = Array.from(text.matchAll(BACKTICKS), rangeOfMatch).filter(({ at }) => !isWithin(blocks, at))
  const spans: TextRange[] = []
  let first = 0
  while (first < runs.length) {
    const { at, end } = runs[first]!
    let last = first + 1
    while (last < runs.length && runs[last]!.end - runs[last]!.at !== end - at) last += 1
    const closer = runs[last]
    const isPair = closer !== undefined && !BLANK_LINE.test(text.slice(at, closer.at))
    if (isPair) spans.push({ at, end: closer.end })
    first = isPair ? last + 1 : first + 1
  }
  return spans
}
