import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import type { z } from 'zod'
import { scheduleVisitFormSchema, uploadAudioFormSchema, visitTitleFormSchema } from './forms'

beforeAll(() => {
  vi.stubEnv('TZ', 'America/New_York')
  // Still the 15th in New York.
  vi.useFakeTimers({ now: new Date('2031-05-16T02:00:00Z'), toFake: ['Date'] })
})
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

const problems = (schema: z.ZodType, form: object) =>
  schema.safeParse(form).error?.issues.map(({ path, message }) => `${path.join('.')}: ${message}`) ?? []

test.each([
  ['2031-05-15', undefined, []],
  ['2031-05-14', undefined, ['date: Date cannot be in the past.']],
  ['2031-05-14', '2031-05-14', []],
  ['', undefined, ['date: Date is required.']],
  ['2031-02-30', undefined, ['date: Enter a valid date (MM/DD/YYYY).']],
])('scheduling on "%s" when the form opened on %s', (date, initialDate, expected) => {
  const form = { date, time: '09:30', duration: 30, name: '', visitType: null, participantMode: 'individual' }
  expect(problems(scheduleVisitFormSchema(initialDate), { ...form, patientId: null })).toEqual(expected)
})

test('only recordings of the past can be uploaded', () => {
  const form = { recordingKind: 'dictation', patientId: null, date: '2031-05-15', time: '22:00' }
  expect(problems(uploadAudioFormSchema, form)).toEqual([])
  expect(problems(uploadAudioFormSchema, { ...form, time: '22:01' })).toEqual([
    "time: The visit can't be in the future.",
  ])
  expect(problems(uploadAudioFormSchema, { ...form, date: '' })).toEqual(['date: Add the date of the visit.'])
})

test('a title that is too long says so with its name', () => {
  expect(problems(visitTitleFormSchema, { name: 'a'.repeat(256) })).toEqual([
    'name: Session title must be at most 255 characters.',
  ])
})
