import { expect, test } from 'vitest'
import { effectOfChange } from './follow-workspace'

const clinician = {
  isInClinic: true,
  clinic: 'Riverside',
  agreementAcceptedAt: '2031-01-05',
  role: 'clinician',
  seesPatients: true,
  seesEveryPatient: true,
} as const

test.each([
  ['nothing has changed', {}, 'nothing'],
  ['the clinic signed a new agreement', { agreementAcceptedAt: '2032-01-05' }, 'nothing'],
  ['the clinic was renamed', { clinic: 'Riverside Clinic' }, 'readAnew'],
  ['the role opens more', { role: 'owner' }, 'readAnew'],
  ['the role closes all patients', { role: 'it_admin', seesPatients: false }, 'forget'],
  ['only the own patients stay open', { seesEveryPatient: false }, 'check'],
  ['the clinician was removed', { isInClinic: false, clinic: undefined }, 'forget'],
  ['it is another clinic', { clinic: 'Lakeside', agreementAcceptedAt: '2030-07-01' }, 'forget'],
] as const)('%s', (_, change, effect) => {
  expect(effectOfChange(clinician, { ...clinician, ...change })).toBe(effect)
})
