import { expect, test } from 'vitest'
import { effectOfChange } from './follow-workspace'

const clinician = {
  teamId: 3,
  isInClinic: true,
  clinic: 'Riverside',
  agreementAcceptedAt: '2031-01-05',
  role: 'clinician',
  seesPatients: true,
  seesEveryPatient: true,
} as const
const unnamed = { ...clinician, teamId: null }
const alone = { ...clinician, isInClinic: false, clinic: undefined, role: 'owner' } as const
const aloneUnnamed = { ...alone, teamId: null }
const lakeside = { clinic: 'Lakeside', agreementAcceptedAt: '2030-07-01' }

test.each([
  ['nothing has changed', clinician, {}, 'nothing'],
  ['the clinic signed a new agreement', clinician, { agreementAcceptedAt: '2032-01-05' }, 'nothing'],
  ['the clinic was renamed', clinician, { clinic: 'Riverside Clinic' }, 'readAnew'],
  ['the role opens more', clinician, { role: 'owner' }, 'readAnew'],
  ['the role closes all patients', clinician, { role: 'it_admin', seesPatients: false }, 'forget'],
  ['only the own patients stay open', clinician, { seesEveryPatient: false }, 'check'],
  ['the clinician was removed', clinician, { ...alone, teamId: 8 }, 'forget'],
  ['another clinic of the same name', clinician, { teamId: 4 }, 'forget'],
  ['the clinic has a new name and a new agreement', clinician, lakeside, 'readAnew'],
  ['who worked alone founds a clinic', alone, { isInClinic: true, clinic: 'Riverside' }, 'check'],
  [
    'who worked alone joins a clinic as its owner',
    alone,
    { ...clinician, teamId: 4, role: 'owner' },
    'forget',
  ],
  ['not named: the clinic was renamed', unnamed, { clinic: 'Riverside Clinic' }, 'readAnew'],
  ['not named: another clinic', unnamed, lakeside, 'forget'],
  ['not named: the clinician was removed', unnamed, aloneUnnamed, 'forget'],
  ['not named: who worked alone joins a clinic', aloneUnnamed, unnamed, 'forget'],
  ['not named: who worked alone founds a clinic', aloneUnnamed, { ...unnamed, role: 'owner' }, 'check'],
] as const)('%s', (_, before, change, effect) => {
  expect(effectOfChange(before, { ...before, ...change })).toBe(effect)
})
