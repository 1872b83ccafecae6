import {
  ANNOTATION_TARGET,
  htmlBlockId,
  topLevelBlocksOf,
  type AnnotationQuote,
  type AnnotationTarget,
} from '@/services/notes'
import type { AnnotationSurface } from './surface'
import { wholeWords } from './whole-words'

/** The rich-text editor. Its blocks have the numbers that they have in the text that it holds. */
export function bodySurface(layer: HTMLElement): AnnotationSurface {
  const content = layer.querySelector('[contenteditable=true]')
  const blocks = content ? topLevelBlocksOf(content) : []
  const selection = getSelection()
  const range = selection?.rangeCount ? selection.getRangeAt(0) : undefined
  const isInside = range !== undefined && layer.contains(range.commonAncestorContainer)

  return {
    fragment: () => (range && isInside && !range.collapsed ? fragmentOf(range, blocks) : undefined),
    line() {
      const index = blocks.findIndex((block) => block.contains(selection?.anchorNode ?? null))
      return index < 0 ? undefined : { target: ANNOTATION_TARGET.Line, blockIds: [htmlBlockId(index)] }
    },
    rectangles: () =>
      range && isInside ? [...range.getClientRects()].filter(({ width, height }) => width && height) : [],
    block: () => blocks.find((block) => block.contains(selection?.focusNode ?? null)),
  }
}

function fragmentOf(range: Range, blocks: readonly Element[]): AnnotationTarget | undefined {
  const quotes = blocks.flatMap((block, index): AnnotationQuote[] => {
    if (!range.intersectsNode(block)) return []
    const text = linesIn(block)
    const start = offsetIn(block, range.startContainer, range.startOffset) ?? 0
    const end = offsetIn(block, range.endContainer, range.endOffset) ?? text.length
    const words = start < end ? wholeWords(text, start, end) : ''
    const lines = words.split('\n').filter((line) => line.trim())
    return lines.map((line) => ({ blockId: htmlBlockId(index), text: line.trim() }))
  })
  return toFragment(quotes)
}

/** "Iron 10" above "5 mg" in one paragraph is no "105 mg". */
function linesIn(node: Node): string {
  if (node instanceof Text) return node.data
  const begins = node instanceof Element && node.matches('br, li, p') ? '\n' : ''
  return begins + [...node.childNodes].map(linesIn).join('')
}

/** In characters of the element's lines; undefined for a place outside. */
function offsetIn(element: Element, container: Node, offset: number): number | undefined {
  if (!element.contains(container)) return undefined
  const before = document.createRange()
  before.setStartBefore(element)
  before.setEnd(container, offset)
  return linesIn(before.cloneContents()).length
}

export const toFragment = (quotes: AnnotationQuote[]): AnnotationTarget | undefined =>
  quotes.length === 0
    ? undefined
    : {
        target: ANNOTATION_TARGET.Fragment,
        blockIds: [...new Set(quotes.map(({ blockId }) => blockId))],
        quotes,
      }
