import { ANNOTATION_TARGET, sectionLineBlockId, type AnnotationQuote } from '@/services/notes'
import { toFragment } from './body-surface'
import { selectionRectangles } from './mirrored-text'
import type { AnnotationSurface } from './surface'
import { wholeWords } from './whole-words'

interface Line {
  id: string
  text: string
  start: number
  end: number
}

/** The text field of a section. Its blocks are its lines. */
export function sectionSurface(field: HTMLTextAreaElement, sectionId: number): AnnotationSurface {
  const { selectionStart, selectionEnd } = field
  const lines = linesOf(field.value, sectionId)
  return {
    sectionId,
    fragment: () =>
      toFragment(
        lines.flatMap(({ id, text, start, end }): AnnotationQuote[] => {
          const from = Math.max(selectionStart, start) - start
          const to = Math.min(selectionEnd, end) - start
          const words = from < to ? wholeWords(text, from, to) : ''
          return words ? [{ blockId: id, text: words }] : []
        }),
      ),
    line() {
      const line = lines.find(({ start, end }) => start <= selectionStart && selectionStart <= end)
      return line?.text.trim() ? { target: ANNOTATION_TARGET.Line, blockIds: [line.id] } : undefined
    },
    rectangles: () => selectionRectangles(field),
    block: () => field,
  }
}

function linesOf(value: string, sectionId: number): Line[] {
  let start = 0
  return value.split('\n').map((text, index) => {
    const line = { id: sectionLineBlockId(sectionId, index), text, start, end: start + text.length }
    start = line.end + 1
    return line
  })
}
