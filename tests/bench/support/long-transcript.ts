/** Three hours of talking. */
const LINES = 4_000
/**
 * 4,000 lines × 2.7 s are 10,800 s, which is three hours.
 */
const SECONDS_A_LINE = 2.7

const textOf = (line: number) =>
  `Line ${line}: it has been better since last week, but I still wake up at night, José says.`

/**
 * Stamps are in seconds and count back from loading: the last line lies 2.7 s ago.
 */
export const LONG_TRANSCRIPT = Array.from({ length: LINES }, (_, index) => ({
  id: index + 1,
  speaker: `speaker-${(index % 2) + 1}`,
  text: textOf(index),
  timestamp: Date.now() / 1_000 - (LINES - index) * SECONDS_A_LINE,
  order: index + 1,
}))

export const LONG_TRANSCRIPT_TEXT = LONG_TRANSCRIPT.map(({ text }) => text).join('\n')
