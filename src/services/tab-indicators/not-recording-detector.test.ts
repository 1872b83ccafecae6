import { expect, test } from 'vitest'
import { VISIT_STATUS, type VisitStatus } from '@/services/visits/records'
import { appointmentWindow } from './not-recording-detector'

const at = (time: string) => `2031-05-04T${time}:00.000Z`
const visit = (status: VisitStatus, endAt: string | null) =>
  ({ source: 'visit', endAt, visit: { id: 12, status, startDate: at('10:00') } }) as const

test.each([
  ['without an end lasts an hour', visit(VISIT_STATUS.Pending, null), '11:00'],
  ['lasts as long as planned', visit(VISIT_STATUS.Pending, at('10:20')), '10:20'],
  ['is over once it was recorded', visit(VISIT_STATUS.Completed, at('10:20')), null],
])('a visit %s', (_, appointment, end) => {
  expect(appointmentWindow(appointment)).toEqual(
    end && { key: 'visit:12', startMs: Date.parse(at('10:00')), endMs: Date.parse(at(end)) },
  )
})
