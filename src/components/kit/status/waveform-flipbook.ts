import { LEVEL_EXPONENT, WAVEFORM_BARS, waveformBarHeight } from './waveform-bars'

/**
 * All pictures of a live meter, one below the other. The meter is a window that shows one of them: moving a strip costs
 * the browser two thirds of what it takes to change the height of five bars, 20 times a second for as long as a session lasts.
 */

/** The tallest bar grows by half a pixel from one to the next. */
const LAST_PICTURE = 36
const WIDTH = 18
const HEIGHT = 24
const BAR_WIDTH = 2
const BAR_STEP = 4

export const FLIPBOOK = {
  width: WIDTH,
  height: HEIGHT * (LAST_PICTURE + 1),
  /** To be stroked with round ends, as wide as a bar. */
  path: Array.from({ length: LAST_PICTURE + 1 }, (_, picture) => drawBars(picture)).join(''),
  barWidth: BAR_WIDTH,
}

function drawBars(picture: number) {
  const level = (picture / LAST_PICTURE) ** (1 / LEVEL_EXPONENT)
  const middle = (picture + 0.5) * HEIGHT
  return WAVEFORM_BARS.map((bar, index) => {
    // The round ends reach beyond the line.
    const length = waveformBarHeight(bar, level) - BAR_WIDTH
    return `M${index * BAR_STEP + BAR_WIDTH / 2} ${middle - length / 2}v${length}`
  }).join('')
}

/** Where the strip stands for a level between 0 and 1. */
export const flipTo = (level: number) =>
  `translateY(${-Math.round(level ** LEVEL_EXPONENT * LAST_PICTURE) * HEIGHT}px)`
