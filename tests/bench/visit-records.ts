import { toCamelCaseKeys } from '../../src/config/backend/key-case.ts'
import { listedVisit, storedVisit } from '../../src/services/visits/visit-fixtures.ts'
import { compare } from './support/compare.ts'
import { loadSource } from './support/load-source.ts'

const VISITS = 100
/** Three hours of talking. */
const LINES = 4_000
const MOST_PARSE_TIMES = 10

const { parsePaginated } = await loadSource<typeof import('../../src/config/backend/answers.ts')>(
  '/src/config/backend/answers.ts',
)
const { visitDetailSchema, visitSchema } = await loadSource<
  typeof import('../../src/services/visits/index.ts')
>('/src/services/visits/index.ts')

const page = {
  data: Array.from({ length: VISITS }, (_, id) => listedVisit({ id })),
  meta: { current_page: 1, last_page: 3, per_page: VISITS, total: 250 },
}
const visit = storedVisit({
  transcription: Array.from({ length: LINES }, (_, index) => ({
    id: index + 1,
    speaker: `speaker-${(index % 2) + 1}`,
    text: `Line ${index}: it has been better since last week, but I still wake up at night.`,
    timestamp: 1_935_000_000 + index * 2.7,
    order: index + 1,
  })),
})

async function compareWithParsing(title: string, answer: unknown, validate: (answer: unknown) => unknown) {
  const text = JSON.stringify(answer)
  const received = toCamelCaseKeys(answer)
  return compare(
    title,
    () => validate(received),
    'JSON.parse',
    () => JSON.parse(text),
  )
}

await compareWithParsing(`Validating a page of ${VISITS} visits`, page, (answer) =>
  parsePaginated(visitSchema, answer),
)
const ratio = await compareWithParsing(
  `Validating a visit with ${LINES} lines of transcript`,
  visit,
  (answer) => visitDetailSchema.parse(answer),
)
if (ratio > MOST_PARSE_TIMES)
  throw new Error(`Long visits open too slowly: ${ratio.toFixed(1)} times the parse`)
