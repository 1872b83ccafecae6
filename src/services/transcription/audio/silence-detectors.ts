/** Levels here are 16-bit peaks. Below this one nobody speaks. */
export const QUIET_PEAK_THRESHOLD = 100

/** Raises once when every sample is zero for the threshold; sound arms it again. */
export function createDigitalSilenceDetector(thresholdMs: number) {
  let runMs = 0
  let isArmed = true

  function discardSilence() {
    runMs = 0
    isArmed = true
  }

  function raise() {
    const counts = isArmed
    isArmed = false
    return counts
  }

  function observe(peak: number, durationMs: number) {
    if (peak > 0) discardSilence()
    else runMs += durationMs
    return runMs >= thresholdMs && raise()
  }

  return { observe, raise, discardSilence }
}

/** Adds quiet audio up and gives it out in whole seconds. */
export function createQuietSecondsCounter() {
  let quietMs = 0
  return (peak: number, durationMs: number) => {
    if (peak < QUIET_PEAK_THRESHOLD) quietMs += durationMs
    const seconds = Math.floor(quietMs / 1_000)
    quietMs -= seconds * 1_000
    return seconds
  }
}
