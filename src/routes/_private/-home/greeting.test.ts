import { expect, test } from 'vitest'
import { greetingOf } from './greeting'

const account = { emailAddress: 'olivia@demo.example', createdAt: '2030-01-01T00:00:00Z' }
const at = (hour: number) => new Date(2031, 4, 7, hour)

test.each([
  ['Dr. Olivia Reyes', at(9), 'home.header.greeting.morningNamed', 'Olivia'],
  ['Olivia Reyes', at(12), 'home.header.greeting.afternoonNamed', 'Olivia'],
  ['Dr.', at(18), 'home.header.greeting.eveningNamed', 'Dr.'],
  ['olivia', at(11), 'home.header.greeting.morning', undefined],
  ['  ', at(11), 'home.header.greeting.morning', undefined],
])('"%s"', (name, now, key, greeted) => {
  expect(greetingOf({ ...account, name }, now)).toEqual(greeted ? { key, name: greeted } : { key })
})

test('somebody new is welcomed for a day', () => {
  const createdAt = new Date(at(9).getTime() - 3 * 3_600_000).toISOString()
  expect(greetingOf({ ...account, name: 'Ana Ruiz', createdAt }, at(9))).toEqual({
    key: 'home.header.greeting.welcomeNamed',
    name: 'Ana',
  })
})
