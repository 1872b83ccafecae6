/** Samples a second of everything that is sent and recorded. */
export const TARGET_SAMPLE_RATE = 16_000
