const WARM_UP_OBSERVATIONS = 5
const SILENCE_LEVEL = 0.000_01
const FLOOR_RISE_DB = 0.02
const CEILING_FALL_DB = 0.15
const LEAST_RANGE_DB = 24
/** What is this close to the room's noise shows as nothing. */
const FLOOR_MARGIN_DB = 10

/** A level display that adapts to the room: its quietest sound shows as 0, its loudest as 1. */
export function createAdaptiveLevelMeter() {
  let floor: number
  let ceiling: number
  let observations: number

  function reset() {
    floor = Infinity
    ceiling = -Infinity
    observations = 0
  }

  function observe(level: number) {
    observations += 1
    if (observations <= WARM_UP_OBSERVATIONS || level <= SILENCE_LEVEL) return 0
    const decibels = 20 * Math.log10(level)
    floor = Math.min(decibels, floor + FLOOR_RISE_DB)
    ceiling = Math.max(decibels, ceiling - CEILING_FALL_DB, floor + LEAST_RANGE_DB)
    const lowest = floor + FLOOR_MARGIN_DB
    return Math.max(0, Math.min(1, (decibels - lowest) / (ceiling - lowest)))
  }

  reset()
  return { observe, reset }
}
