/** Heights in px; `delayMs` offsets the idle animation named by `keyframes`. */
export type WaveformBar = {
  baseHeight: number
  peakHeight: number
  weight: number
  delayMs: number
  keyframes: string
}

export const WAVEFORM_BARS: readonly WaveformBar[] = [
  { baseHeight: 6, peakHeight: 14, weight: 0.55, delayMs: 0, keyframes: 'waveform-bar-1' },
  { baseHeight: 10, peakHeight: 18, weight: 0.8, delayMs: 120, keyframes: 'waveform-bar-2' },
  { baseHeight: 14, peakHeight: 22, weight: 1, delayMs: 60, keyframes: 'waveform-bar-3' },
  { baseHeight: 8, peakHeight: 16, weight: 0.7, delayMs: 180, keyframes: 'waveform-bar-4' },
  { baseHeight: 6, peakHeight: 12, weight: 0.5, delayMs: 90, keyframes: 'waveform-bar-5' },
]

const MIN_LIVE_HEIGHT = 4
/** Below 1, so that quiet speech still moves the bars. */
export const LEVEL_EXPONENT = 0.7

/** The height in px that a level between 0 and 1 gives a bar. */
export function waveformBarHeight({ peakHeight, weight }: WaveformBar, level: number) {
  return MIN_LIVE_HEIGHT + level ** LEVEL_EXPONENT * weight * (peakHeight - MIN_LIVE_HEIGHT)
}

/** A bar is laid out at its peak and drawn shorter: the browser moves a scale without laying the page out again. */
export const shrunkTo = (height: number, { peakHeight }: WaveformBar) => `1 ${height / peakHeight}`
