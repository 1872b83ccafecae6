import { expect, test } from 'vitest'
import { getBaaCoverage, isBaaBlocking } from './baa-coverage'
import {
  needsBaaAcceptance,
  needsMissingAgreements,
  needsTermsAcceptance,
  withClinicBaaCovered,
} from './due-agreements'

const clinician = {
  teamKind: 'clinic',
  teamRole: 'clinician',
  baaCovered: true,
  baaReacceptBy: null,
  onboardingCompleted: true,
  acceptedCurrentTerms: true,
} as const
const owner = { ...clinician, teamRole: 'owner' } as const
const signBy = { baaReacceptBy: '2031-05-04T00:00:00.000Z' }

test.each([
  ['nobody', undefined, '2031-05-04T12:00Z', 'notInClinic'],
  ['alone, with an old date', { ...owner, ...signBy, teamKind: 'individual' }, '2032-01-01', 'notInClinic'],
  ['member of a clinic that signed', clinician, '2031-05-04T12:00Z', 'covered'],
  ['member before the last day', { ...clinician, ...signBy }, '2031-05-01T12:00Z', 'covered'],
  ['owner on the last day', { ...owner, ...signBy }, '2031-05-04T23:59:59Z', 'ownerMustSignSoon'],
  ['owner on the next day', { ...owner, ...signBy }, '2031-05-05T00:00Z', 'ownerMustSign'],
  ['member on the next day', { ...clinician, ...signBy }, '2031-05-05T00:00Z', 'waitingForOwner'],
  ['owner who never signed', { ...owner, baaCovered: false }, '2031-05-04T12:00Z', 'ownerMustSign'],
  ['member who waits', { ...clinician, baaCovered: false }, '2031-05-04T12:00Z', 'waitingForOwner'],
] as const)("the clinic's agreement: %s", (_, user, now, coverage) => {
  expect(getBaaCoverage(user, new Date(now))).toBe(coverage)
  expect(isBaaBlocking(coverage)).toBe(['ownerMustSign', 'waitingForOwner'].includes(coverage))
})

const isNew = { onboardingCompleted: false }
const noTerms = { acceptedCurrentTerms: false }
const noBaa = { baaCovered: false }
const alone = { ...clinician, teamKind: 'individual' } as const

test.each([
  ['everything accepted', alone, []],
  ['nothing accepted yet', { ...alone, ...isNew, ...noBaa, ...noTerms }, ['missing']],
  ['new in a clinic, without the terms', { ...clinician, ...isNew, ...noBaa, ...noTerms }, ['missing']],
  ['new in a clinic, with the terms', { ...clinician, ...isNew, ...noBaa }, []],
  ['two newer versions', { ...alone, ...noBaa, ...noTerms }, ['baa', 'terms']],
  ['newer versions in a clinic', { ...clinician, ...noBaa, ...noTerms }, ['terms']],
])('what a person is asked to accept: %s', (_, person, asked) => {
  const user = withClinicBaaCovered(person)
  const due = {
    missing: needsMissingAgreements(user),
    baa: needsBaaAcceptance(user),
    terms: needsTermsAcceptance(user),
  }
  expect(Object.entries(due).flatMap(([agreement, isDue]) => (isDue ? agreement : []))).toEqual(asked)
})
