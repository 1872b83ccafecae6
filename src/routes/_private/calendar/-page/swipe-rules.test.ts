import { expect, test } from 'vitest'
import { RESTED, scrollSideways, swipeOf } from './swipe-rules'

test.each([
  { x: -49, y: 0, expected: null },
  { x: -60, y: 50, expected: null },
  { x: -60, y: 30, expected: 'left' },
  { x: 60, y: -30, expected: 'right' },
])('a finger that moves $x and $y px: $expected', ({ expected, ...travel }) =>
  expect(swipeOf(travel)).toBe(expected),
)

/** When a page was turned, for scrolls of 20 px at these times. */
const swipesOf = (...times: number[]) => {
  let burst = RESTED
  return times.filter((time) => {
    burst = scrollSideways(burst, 20, time)
    return burst.swipedAt === time
  })
}

test.each([
  { title: 'one movement turns one page', times: [0, 16, 32, 48, 64, 80, 96, 112, 400], swipes: [32] },
  {
    title: 'scrolling on turns one every half second',
    times: [0, 16, 32, 500, 532, 548, 564],
    swipes: [32, 564],
  },
  { title: 'a pause begins anew', times: [0, 16, 300, 316, 332], swipes: [332] },
])('$title', ({ times, swipes }) => expect(swipesOf(...times)).toEqual(swipes))
