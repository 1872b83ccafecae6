import { expect, test } from 'vitest'
import { placeBox, placeButton, type Rectangle } from './placement'
import { wholeWords } from './whole-words'

const line = (left: number, right: number, top: number): Rectangle => ({
  left,
  right,
  top,
  bottom: top + 20,
  height: 20,
})

test.each([
  ['below the selection', [line(50, 200, 300), line(20, 90, 320)], { x: 50, y: 348, isAbove: false }],
  ['above it near the bottom', [line(50, 200, 600)], { x: 50, y: 592, isAbove: true }],
  [
    'below it where neither side has room',
    [line(50, 200, 100), line(20, 90, 650)],
    { x: 50, y: 678, isAbove: false },
  ],
  ['below the block when nothing is selected', [], { x: 10, y: 168, isAbove: false }],
])('the box opens %s', (_, rectangles, placement) => {
  const anchor = { left: 10, right: 500, top: 100, bottom: 160, height: 60 }
  expect(placeBox({ rectangles, anchor, pointer: { x: 1, y: 2 }, windowHeight: 800 })).toEqual(placement)
})

const column = { left: 0, right: 600 }
const room = { blockTop: 0, nextBlockTop: Infinity, visibleTop: 0 }

test.each([
  ['above the first line', [line(50, 300, 100)], room, { side: 'above', x: 300, y: 92 }],
  [
    'below, when its block begins with the selection',
    [line(50, 300, 100)],
    { ...room, blockTop: 90 },
    { side: 'below', x: 300, y: 128 },
  ],
  [
    'to the right, between two blocks',
    [line(50, 300, 100)],
    { ...room, blockTop: 90, nextBlockTop: 150 },
    { side: 'right', x: 308, y: 110 },
  ],
  ['inside its column', [line(5, 40, 100)], room, { side: 'above', x: 128, y: 92 }],
])('the button stands %s', (_, rectangles, surroundings, placement) => {
  const box = { x: 0, y: 0, isAbove: false }
  expect(placeButton({ rectangles, lineHeight: 20, column, box, ...surroundings })).toEqual(placement)
})

test.each([
  ['the patient slept', 6, 9, 'patient'],
  ['the patient slept', 3, 12, 'patient'],
  ['the patient slept', 2, 5, 'the patient'],
  ['a   b', 2, 3, ''],
])('in "%s" the letters from %i to %i choose "%s"', (text, start, end, words) => {
  expect(wholeWords(text, start, end)).toBe(words)
})
