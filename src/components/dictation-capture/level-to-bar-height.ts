/** In pixels, for a level from 0 to 1. */
export const REST_HEIGHT = 3
const RANGE = 19

/** Quiet speech already moves the bars well. */
export const levelToBarHeight = (level: number) => REST_HEIGHT + Math.min(1, (2.6 * level) ** 0.45) * RANGE
