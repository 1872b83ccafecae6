/** The way in which the content moves. */
export type SwipeDirection = 'left' | 'right'
type Travel = { x: number; y: number }

const SWIPE_DISTANCE_PX = 50
const SWIPE_AXIS_RATIO = 1.5
const WHEEL_BURST_RESET_MS = 250
const WHEEL_COOLDOWN_MS = 500

export const isHorizontalGesture = ({ x, y }: Travel) => Math.abs(x) >= Math.abs(y) * SWIPE_AXIS_RATIO

export function swipeOf(travel: Travel): SwipeDirection | null {
  if (Math.abs(travel.x) < SWIPE_DISTANCE_PX || !isHorizontalGesture(travel)) return null
  return travel.x < 0 ? 'left' : 'right'
}

/** What a trackpad has scrolled sideways since it last rested or turned a page. */
export type WheelBurst = { sum: number; scrolledAt: number; swipedAt: number }
export const RESTED: WheelBurst = { sum: 0, scrolledAt: -Infinity, swipedAt: -Infinity }

/** A trackpad goes on scrolling long after one movement of the fingers, which should turn one page. */
export function scrollSideways(burst: WheelBurst, distance: number, now: number): WheelBurst {
  if (now - burst.swipedAt < WHEEL_COOLDOWN_MS) return { ...burst, sum: 0, scrolledAt: now }
  const isNewBurst = now - burst.scrolledAt > WHEEL_BURST_RESET_MS
  const sum = distance + (isNewBurst ? 0 : burst.sum)
  const isSwipe = Math.abs(sum) >= SWIPE_DISTANCE_PX
  return { sum, scrolledAt: now, swipedAt: isSwipe ? now : burst.swipedAt }
}
