import { beforeEach, expect, test } from 'vitest'
import {
  clearPendingBaaAcceptance,
  readPendingBaaAcceptance,
  savePendingBaaAcceptance,
} from './pending-consent'

const KEY = 'halvend.pending-baa-acceptance'

beforeEach(() => localStorage.clear())

test('what one person agreed to is neither read nor removed for another', () => {
  const consent = { baaAccepted: true, companyName: 'Marlow Practice', termsAccepted: true }
  savePendingBaaAcceptance(consent, 'Robin@demo.example')
  expect(readPendingBaaAcceptance('solo@demo.example')).toBeUndefined()
  clearPendingBaaAcceptance('solo@demo.example')

  expect(readPendingBaaAcceptance('robin@demo.example ')).toEqual(consent)
  expect(readPendingBaaAcceptance()).toEqual(consent)
  clearPendingBaaAcceptance('robin@demo.example')
  expect(localStorage.getItem(KEY)).toBeNull()
})

test.each([
  ['{"termsAccepted":"yes"}', { baaAccepted: true, companyName: null, termsAccepted: false }],
  ['{"baaAccepted":false,"companyName":7}', { baaAccepted: false, companyName: null, termsAccepted: false }],
  ['5', undefined],
  ['null', undefined],
  ['{', undefined],
])('an earlier record %s reads as %o', (stored, consent) => {
  localStorage.setItem(KEY, stored)
  expect(readPendingBaaAcceptance('solo@demo.example')).toEqual(consent)
})
