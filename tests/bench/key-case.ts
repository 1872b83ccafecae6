/*
 * Compares `toCamelCaseKeys` with camelcase-keys on one large list answer that is built once and
 * handed to both. The run ends with a failing exit code when the ratio exceeds `LEVEL`.
 */
import camelcaseKeys from 'camelcase-keys'
import { toCamelCaseKeys } from '../../src/config/backend/key-case.ts'
import { compare, LEVEL } from './support/compare.ts'

/**
 * Mixes what a converter has to walk through: nested objects, an array of objects, nulls and plain
 * values. Every third name is null.
 */
const visit = (id: number) => ({
  id,
  name: id % 3 === 0 ? null : `Follow-up ${id}`,
  visit_type: 'in_person',
  participant_mode: 'individual',
  status: 'completed',
  start_date: '2031-05-04T09:30:00.000Z',
  end_date: '2031-05-04T10:05:00.000Z',
  recorded_duration_seconds: 2100,
  transcription_pipeline: 'realtime',
  stop_reason: 'user',
  trashed_at: null,
  note_template: { id: 4, name: 'SOAP', is_default: true },
  patient: { id: id % 90, first_name: 'Helen', last_name: 'Marsh', date_of_birth: '1961-02-11' },
  recorded_by: { id: 1, name: 'Dr. Alma Reyes' },
  audio_parts: [{ id: id * 10, part_number: 1, status: 'finished', created_at: '2031-05-04T09:30:00.000Z' }],
})

const answer = {
  data: Array.from({ length: 8_400 }, (_, id) => visit(id)),
  meta: { per_page: 100, total: 8_400 },
}
/**
 * Counts characters, which equal bytes here because the data is pure ASCII.
 */
const megabytes = JSON.stringify(answer).length / 1_000_000

/**
 * Without `deep` the reference would convert only the outermost keys and do far less work.
 */
const ratio = await compare(
  `Keys of a visit list of ${megabytes.toFixed(1)} MB to camelCase`,
  () => toCamelCaseKeys(answer),
  'camelcase-keys',
  () => camelcaseKeys(answer, { deep: true }),
)
if (ratio > LEVEL) process.exitCode = 1
