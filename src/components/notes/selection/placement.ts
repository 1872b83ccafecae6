/** Where the button and the box for an instruction stand beside the selected text. All places are in the window. */

export type Rectangle = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom' | 'height'>

export const ANNOTATION_GAP = 8
const BUTTON_HEIGHT = 32
const BUTTON_WIDTH = 128
const BOX_HEIGHT = 160
/** So much room stays free below the box. */
const BOX_BOTTOM_MARGIN = 96

export interface BoxPlacement {
  x: number
  y: number
  /** The box ends at `y`. */
  isAbove: boolean
}

interface BoxSurroundings {
  /** Where the selection stands, line by line. */
  rectangles: readonly Rectangle[]
  /** What the box belongs to when nothing is selected. */
  anchor: Rectangle | undefined
  pointer: { x: number; y: number }
  windowHeight: number
}

export function placeBox({ rectangles, anchor, pointer, windowHeight }: BoxSurroundings): BoxPlacement {
  const [first] = rectangles
  const last = rectangles.at(-1)
  if (!first || !last) {
    const start = anchor?.height ? { x: anchor.left, y: anchor.bottom } : pointer
    return { x: start.x, y: start.y + ANNOTATION_GAP, isAbove: false }
  }
  const fitsBelow = last.bottom + ANNOTATION_GAP + BOX_HEIGHT <= windowHeight - BOX_BOTTOM_MARGIN
  const fitsAbove = first.top - ANNOTATION_GAP - BOX_HEIGHT >= 0
  const isAbove = !fitsBelow && fitsAbove
  return { x: first.left, y: isAbove ? first.top - ANNOTATION_GAP : last.bottom + ANNOTATION_GAP, isAbove }
}

/** The side of the text on which the button stands; it touches the place with the corner that is nearest to it. */
export interface ButtonPlacement {
  side: 'above' | 'below' | 'right'
  x: number
  y: number
}

interface ButtonSurroundings {
  rectangles: readonly Rectangle[]
  /** 0 when unknown. */
  lineHeight: number
  blockTop: number
  nextBlockTop: number
  /** The top of what is scrolled into sight. */
  visibleTop: number
  column: Pick<Rectangle, 'left' | 'right'>
  box: BoxPlacement
}

export function placeButton({
  rectangles,
  lineHeight,
  column,
  box,
  ...room
}: ButtonSurroundings): ButtonPlacement {
  const [first] = rectangles
  const last = rectangles.at(-1)
  const leftOfButton = (x: number) => clamp(x, column.left + BUTTON_WIDTH, column.right)
  if (!first || !last) {
    return { side: box.isAbove ? 'above' : 'below', x: leftOfButton(box.x + BUTTON_WIDTH), y: box.y }
  }
  // A selection can be lower than the line that it stands in.
  const halfLine = Math.max(lineHeight, first.height) / 2
  const above = middleOf(first) - halfLine - ANNOTATION_GAP
  if (above - BUTTON_HEIGHT >= Math.max(room.blockTop, room.visibleTop)) {
    return { side: 'above', x: leftOfButton(first.right), y: above }
  }
  const below = middleOf(last) + halfLine + ANNOTATION_GAP
  if (below + BUTTON_HEIGHT <= room.nextBlockTop) {
    return { side: 'below', x: leftOfButton(last.right), y: below }
  }
  const right = clamp(last.right + ANNOTATION_GAP, column.left, column.right - BUTTON_WIDTH)
  return { side: 'right', x: right, y: middleOf(last) }
}

const middleOf = ({ top, height }: Rectangle) => top + height / 2

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most))
