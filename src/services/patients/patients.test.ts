import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { requiredTextSchema } from '@/config/forms/form-fields'
import { fakeBackend } from '@/config/testing/fake-backend'
import { ownChange } from '@/config/queries/own-change'
import { fetchPatient, fetchPatients, findNewPatient, patientMutations } from './api'
import { hospitalizationInputSchema, patientReferralInputSchema, storedFields } from './medical-history'
import { formatPatientName } from './records'

beforeAll(() => vi.useFakeTimers({ now: new Date(2031, 4, 15, 12), toFake: ['Date'] }))
afterAll(() => vi.useRealTimers())

const patient = {
  id: 7,
  first_name: ' Rosa ',
  last_name: 'Lind',
  date_of_birth: '1961-04-02',
  is_enabled: true,
}

test('a patient reads with trimmed names and empty histories', async () => {
  fakeBackend(() => ({ data: patient }))
  expect(await fetchPatient(7)).toEqual({
    id: 7,
    firstName: 'Rosa',
    lastName: 'Lind',
    dateOfBirth: '1961-04-02',
    isEnabled: true,
    allergies: [],
    chronicConditions: [],
    hospitalizations: [],
    medications: [],
    referrals: [],
    surgeries: [],
  })
})

test.each([
  ['firstName', { first_name: '  ' }],
  ['id', { id: undefined }],
])('a patient without %s is refused', async (field, changes) => {
  fakeBackend(() => ({ data: { ...patient, ...changes } }))
  await expect(fetchPatient(7)).rejects.toThrow(field)
})

test('a record that is older than the rules of its forms is read as it is', async () => {
  const odd = {
    last_name: null,
    date_of_birth: 'May 1961',
    care_team: [
      { id: 3, name: null },
      { id: 4, name: 'Ana Ruiz' },
    ],
    created_by: { id: 3, name: null },
    allergies: [{ id: 1, substance: 'Penicillin', reaction: null }],
    surgeries: [{ id: 2, procedure: 'A'.repeat(300), date: '1998', facility: '', outcome: '' }],
  }
  fakeBackend(() => ({ data: { ...patient, ...odd } }))
  expect(await fetchPatient(7)).toMatchObject({
    lastName: '',
    dateOfBirth: 'May 1961',
    careTeam: [{ id: 4, name: 'Ana Ruiz' }],
    createdBy: null,
    allergies: [{ substance: 'Penicillin', reaction: '' }],
    surgeries: [{ procedure: 'A'.repeat(300), date: '1998' }],
  })
  fakeBackend(() => ({ data: { ...patient, date_of_birth: undefined } }))
  expect(await fetchPatient(7)).toMatchObject({ dateOfBirth: null })
})

test('a day that has begun only where it was written down is read', async () => {
  const date = '2031-05-16'
  const surgery = { id: 1, date, facility: 'St. Mary', outcome: 'Recovered', procedure: 'Appendectomy' }
  const stay = { id: 1, date, facility: 'St. Mary', outcome: 'Recovered', reason: 'Fall' }
  fakeBackend(() => ({
    data: { ...patient, date_of_birth: date, surgeries: [surgery], hospitalizations: [stay] },
  }))
  expect(await fetchPatient(7)).toMatchObject({
    dateOfBirth: date,
    surgeries: [surgery],
    hospitalizations: [stay],
  })
})

test('the list asks for a switch only when it is on', async () => {
  const requests = fakeBackend(() => ({ data: [], meta: { last_page: 1, per_page: 20, total: 0 } }))
  await fetchPatients({ filter: { mine: true, unassigned: false, visitsCountMin: 2 }, perPage: 20, page: 1 })
  expect(requests[0]?.query).toEqual({ filter: { mine: 1, visits_count_min: 2 }, per_page: 20, page: 1 })
})

const page = (data: object[]) => ({ data, meta: { last_page: 1, per_page: 100, total: data.length } })

test.each([
  { isStored: true, visits: 0, outcome: 8 },
  { isStored: true, visits: 1, outcome: 'failed' },
  { isStored: false, visits: 0, outcome: 'failed' },
])('a new patient never becomes a namesake (stored: $isStored, visits: $visits)', async (rule) => {
  const input = { firstName: 'Rosa', lastName: 'Lind', dateOfBirth: null }
  const stored = [{ ...patient, date_of_birth: null, visits_count: 0 }]
  fakeBackend(({ on }) => {
    if (on === 'GET patients') return page(stored)
    if (rule.isStored) stored.unshift({ ...patient, id: 8, date_of_birth: null, visits_count: rule.visits })
    return 'no answer'
  })
  const change = ownChange((step) => patientMutations.create(input, step), {
    find: () => findNewPatient(input),
  })
  expect(await change.then(({ id }) => id).catch(() => 'failed')).toBe(rule.outcome)
})

test('a new patient whom the backend has refused is no namesake whom somebody else adds meanwhile', async () => {
  const input = { firstName: 'Nora', lastName: 'Lind', dateOfBirth: null }
  const namesake = { ...patient, id: 8, first_name: 'Nora', date_of_birth: null, visits_count: 0 }
  const create = () => ownChange((step) => patientMutations.create(input, step))
  fakeBackend(({ on }) => (on === 'GET patients' ? page([]) : { status: 429, code: 'rate_limited' }))
  await expect(create()).rejects.toThrow()
  fakeBackend(({ on }) => (on === 'GET patients' ? page([namesake]) : { data: { ...namesake, id: 9 } }))
  expect((await create()).id).toBe(9)
})

test('a patient can be saved while the look-up of namesakes is refused', async () => {
  const input = { firstName: 'Rosa', lastName: 'Lind', dateOfBirth: null }
  fakeBackend(({ on }) => (on === 'GET patients' ? { status: 429, code: 'rate_limited' } : { data: patient }))
  const change = ownChange((step) => patientMutations.create(input, step), {
    find: () => findNewPatient(input),
  })
  expect(await change.then(({ id }) => id)).toBe(7)
})

test('a field that an older backend does not know costs no patient', () => {
  const form = z.object({ firstName: requiredTextSchema, phone: requiredTextSchema.nullable() })
  expect(z.object(storedFields(form)).parse({ firstName: 'Rosa' })).toEqual({ firstName: 'Rosa', phone: '' })
})

test('a referral may lie ahead, a hospital stay may not', () => {
  const date = '2031-05-16'
  const stay = { date, facility: 'St. Mary', outcome: 'Recovered', reason: 'Fall' }
  const referral = { date, doctor: 'Dr. Ito', specialty: 'Cardiology', notes: null, status: 'pending' }
  expect(hospitalizationInputSchema.safeParse(stay).error?.issues).toMatchObject([
    { path: ['date'], message: 'Date cannot be in the future.' },
  ])
  expect(patientReferralInputSchema.safeParse(referral).success).toBe(true)
  expect(patientReferralInputSchema.safeParse({ ...referral, notes: 'a'.repeat(1_001) }).success).toBe(false)
})

test('a patient goes by what is known of the name', () => {
  expect(formatPatientName({ firstName: 'Rosa', lastName: '' })).toBe('Rosa')
  expect(formatPatientName(null)).toBeNull()
})
