import { AxiosError, AxiosHeaders } from 'axios'
import { expect, test } from 'vitest'
import { invitationIssueOf, invitationSendFailureOf, joinRefusalOf } from './failures'
import { invitationTokenFromRedirect, sortInvitationsByExpiry } from './invitations'

const config = { headers: new AxiosHeaders() }

const refusedWith = (code: string) =>
  new AxiosError('refused', undefined, config, undefined, {
    status: 409,
    statusText: '',
    headers: {},
    config,
    data: { error: { code, message: null, fields: {} } },
  })

test.each([
  ['team_invitation_expired', 'expired'],
  ['team_invitation_already_accepted', 'used'],
  ['team_invitation_not_pending', 'used'],
  ['team_invitation_email_mismatch', 'wrongAccount'],
  ['already_in_clinic_team', 'unknown'],
])('the code %s means %s', (code, issue) => {
  expect(invitationIssueOf(refusedWith(code))).toBe(issue)
})

test('refusals are told from failures without an answer', () => {
  const offline = new AxiosError('Network Error', 'ERR_NETWORK', config)
  expect(invitationIssueOf(offline)).toBe('unknown')
  expect(joinRefusalOf(offline)).toBeNull()
  expect(joinRefusalOf(refusedWith('already_in_clinic_team'))).toBe('alreadyInClinicTeam')
  expect(invitationSendFailureOf(refusedWith('already_team_member'))).toBe('alreadyMember')
  expect(invitationSendFailureOf(offline)).toBe('other')
})

test.each([
  [{ to: '/team-invitations/accept/', search: { token: 42 } }, '42'],
  [{ to: '/team-invitations/accept', search: { token: 'abc' } }, 'abc'],
  [{ to: '/team-invitations/accept', search: { token: ['abc'] } }, undefined],
  [{ to: '/team-invitations/accept' }, undefined],
  [{ to: '/visits', search: { token: 'abc' } }, undefined],
  [null, undefined],
])('the invitation behind %o is %s', (target, token) => {
  expect(invitationTokenFromRedirect(target)).toBe(token)
})

test('the invitation that expires last comes first', () => {
  const soon = { expiresAt: '2031-05-04T23:00:00+02:00' }
  const late = { expiresAt: '2031-05-04T22:00:00Z' }
  expect(sortInvitationsByExpiry([soon, late])).toEqual([late, soon])
})
