import { compare } from './support/compare.ts'
import { loadSource } from './support/load-source.ts'

await loadSource('/src/i18n/signed-in-texts.ts')
const { maskReplayText } = await loadSource<typeof import('../../src/config/replay-mask/text-mask.ts')>(
  '/src/config/replay-mask/text-mask.ts',
)

const ANSWER = 'Ana waits 5 min, sleeps badly · and takes 50% of her pills '.repeat(1500)
/** A replay asks anew for each word that an answer grows by. */
const STATES = Array.from({ length: 20 }, (_, missing) => ANSWER.slice(0, ANSWER.length - missing))
/** The whole text is looked up once, and compared with the beginnings and ends of the product's own sentences. */
const MOST_TIMES_THE_REFERENCE = 3

const ratio = await compare(
  `A growing answer of ${ANSWER.length.toLocaleString('en')} letters masked for a replay, 20 times`,
  () => STATES.map(maskReplayText),
  'every letter covered',
  () => STATES.map((state) => state.replace(/\S/g, '*')),
)
if (ratio > MOST_TIMES_THE_REFERENCE) process.exitCode = 1
