import { expect, test } from 'vitest'
import { canReschedule, getScheduleFormValues, toNewVisit, toVisitChanges } from './schedule-form-values'
import { getSchedulePopoverPlacement } from './schedule-popover-placement'

const slot = { date: '2031-05-06', time: '09:15', duration: 30 } as const
const scheduled = {
  name: 'Follow-up',
  participantMode: 'group',
  status: 'pending',
  visitType: 'in_person',
} as const

test('a new session has its title without blanks around it, or none', () => {
  const form = getScheduleFormValues(slot, 7, null)
  const start = new Date(2031, 4, 6, 9, 15)
  expect(toNewVisit({ ...form, name: '  ' })).toEqual({
    name: null,
    patientId: 7,
    visitType: null,
    participantMode: 'individual',
    rememberDuration: false,
    startDate: start.toISOString(),
    endDate: new Date(start.getTime() + 30 * 60_000).toISOString(),
  })
  expect(toNewVisit({ ...form, name: ' Intake ' }).name).toBe('Intake')
})

test('changing a session sends what was changed, so that its time and length stay otherwise', () => {
  const opened = getScheduleFormValues(slot, 7, scheduled)
  expect(toVisitChanges(opened, opened)).toEqual({})
  expect(toVisitChanges(opened, { ...opened, name: 'Intake ' })).toEqual({ name: 'Intake' })
  expect(toVisitChanges(opened, { ...opened, patientId: null, visitType: 'telehealth' })).toEqual({
    patientId: null,
    visitType: 'telehealth',
  })
  expect(toVisitChanges(opened, { ...opened, time: '10:00' })).toEqual({
    startDate: new Date(2031, 4, 6, 10, 0).toISOString(),
    endDate: new Date(2031, 4, 6, 10, 30).toISOString(),
  })
})

test.each([
  { visit: null, expected: true },
  { visit: { status: 'pending', transcriptionPipeline: 'realtime' }, expected: true },
  { visit: { status: 'pending', transcriptionPipeline: 'uploaded' }, expected: false },
  { visit: { status: 'paused' }, expected: false },
  { visit: { status: 'completed' }, expected: false },
] as const)('whether $visit can be moved: $expected', ({ visit, expected }) =>
  expect(canReschedule(visit)).toBe(expected),
)

test.each([
  { left: 500, right: 640, width: 1_000, side: 'bottom' },
  { left: 300, right: 468, width: 1_000, side: 'right' },
  { left: 532, right: 900, width: 1_000, side: 'right' },
])('beside a slot from $left to $right px of $width the form goes to the $side', ({ width, side, ...box }) =>
  expect(getSchedulePopoverPlacement(box, width)).toBe(side),
)
