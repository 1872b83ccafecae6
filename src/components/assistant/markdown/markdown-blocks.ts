import { LINK_DEFINITION } from '@/utils/markup/link-definition'

const FENCE = /^[ \t]*(`{3,}|~{3,})/
const LIST_ITEM = /^ {0,3}(?:[-*+]|\d{1,9}[.)])(?:[ \t]|$)/
const DEFINITION = new RegExp(LINK_DEFINITION, 'i')

/**
 * An answer grows at its end. Cut into pieces that can be read one by one, only the last has to be drawn anew. In doubt
 * two pieces stay together: that costs time, never a wrong picture.
 */
export function splitMarkdown(text: string): string[] {
  const blocks: string[] = []
  const definitions: string[] = []
  let blockStart = 0
  let fence: string | undefined
  let isAfterBlank = false
  let hasList = false
  let lineStart = 0

  for (const line of text.split('\n')) {
    const isBlank = line.trim() === ''
    const isItem = fence === undefined && LIST_ITEM.test(line)
    if (fence === undefined && isAfterBlank && !isBlank) {
      // Indented lines and further items belong to what stands above, over any number of blank lines.
      const isContinuing = /^[ \t]/.test(line) || (isItem && hasList)
      if (!isContinuing) {
        blocks.push(text.slice(blockStart, lineStart))
        blockStart = lineStart
        hasList = false
      }
    }
    if (fence === undefined && DEFINITION.test(line)) definitions.push(line)
    hasList ||= isItem
    fence = fenceAfter(line, fence)
    isAfterBlank = isBlank
    lineStart += line.length + 1
  }
  blocks.push(text.slice(blockStart))
  return definitions.length === 0 ? blocks : blocks.map((block) => withDefinitions(block, definitions))
}

/** The sign that ends the code in which the next line stands; undefined outside of code. */
function fenceAfter(line: string, fence: string | undefined): string | undefined {
  const sign = FENCE.exec(line)?.[1]
  if (fence === undefined || sign === undefined) return fence ?? sign
  const isEnd = sign[0] === fence[0] && sign.length >= fence.length && line.trim() === sign
  return isEnd ? undefined : fence
}

/** In front, since the block may end in the middle of code. */
const withDefinitions = (block: string, definitions: readonly string[]) =>
  block.includes('[') ? `${definitions.join('\n')}\n\n${block}` : block

const BLOCKS_A_PAGE = 20
const HEADING = /^ {0,3}#|^.+\n {0,3}(?:=+|-+)[ \t]*(?:\n|$)/

/** A long answer stands in pages. No heading begins one: it keeps its distance from the words above. */
export function pagesOfBlocks(blocks: readonly string[]): string[][] {
  const pages: string[][] = []
  for (const block of blocks) {
    const page = pages.at(-1)
    if (page && (page.length < BLOCKS_A_PAGE || HEADING.test(block))) page.push(block)
    else pages.push([block])
  }
  return pages
}
