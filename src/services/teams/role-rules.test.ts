import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { currentUserSchema, TEAM_ROLE, type TeamRole } from '@/services/users/records'
import { storedUser } from '@/services/users/user-fixture'
import {
  accountDeletionBlockOf,
  clinicToDeleteFirst,
  otherClinicalMembers,
  toClinicTeam,
} from './clinic-team'
import { canEditVisitDetails, isAuthoredByViewer, ownsRecord } from './record-access'
import type { TeamMember } from './team'
import { assignableTeamRoles, teamRolePermissionChanges } from './role-options'
import {
  canDeletePatient,
  canEditCareTeam,
  canRemoveCareTeamMembers,
  canSeePatients,
  isSettingsOnlyRole,
} from './role-permissions'

const { owner, clinical_admin, clinician, it_admin } = TEAM_ROLE

const member = (userId: number, role: TeamRole): TeamMember => ({
  id: userId + 100,
  userId,
  role,
  joinedAt: '2031-05-04T09:30:00.000Z',
})

test('who works alone has every right over the own workspace, whatever the record still says of a clinic', () => {
  const user = currentUserSchema.parse(
    toCamelCaseKeys(
      storedUser({ team_kind: 'individual', team_name: 'Riverside Clinic', team_role: 'clinician' }),
    ),
  )
  expect(toClinicTeam(user)).toBeNull()
  expect(toClinicTeam({ ...user, teamKind: 'clinic' })).toEqual({
    name: 'Riverside Clinic',
    role: 'clinician',
  })

  const alone = { userId: 6, role: null }
  const ofSomeoneElse = { userId: 7, author: { id: 7 } }
  expect([
    ownsRecord(alone, ofSomeoneElse),
    isAuthoredByViewer(alone, ofSomeoneElse),
    canSeePatients(null),
    canDeletePatient(null),
  ]).toEqual([true, true, true, true])
  expect(canRemoveCareTeamMembers(null)).toBe(false)
})

test.each([
  {
    role: owner,
    sees: true,
    deletes: true,
    editsOthersVisits: true,
    editsCareTeam: true,
    settingsOnly: false,
  },
  {
    role: clinical_admin,
    sees: true,
    deletes: true,
    editsOthersVisits: true,
    editsCareTeam: true,
    settingsOnly: false,
  },
  {
    role: clinician,
    sees: true,
    deletes: false,
    editsOthersVisits: false,
    editsCareTeam: false,
    settingsOnly: false,
  },
  {
    role: it_admin,
    sees: false,
    deletes: false,
    editsOthersVisits: false,
    editsCareTeam: false,
    settingsOnly: true,
  },
])('what a $role may do with patients and visits', ({ role, ...rights }) => {
  expect({
    sees: canSeePatients(role),
    deletes: canDeletePatient(role),
    editsOthersVisits: canEditVisitDetails({ userId: 1, role }, { userId: 2 }),
    editsCareTeam: canEditCareTeam(false, role),
    settingsOnly: isSettingsOnlyRole(role),
  }).toEqual(rights)
})

test.each([
  [owner, [owner, clinical_admin, clinician, it_admin]],
  [clinical_admin, [clinical_admin, clinician, it_admin]],
  [it_admin, [clinical_admin, clinician, it_admin]],
  [clinician, []],
])('a %s may give the roles %j', (role, roles) => {
  expect(assignableTeamRoles(role)).toEqual(roles)
})

test.each([
  [clinician, clinical_admin, ['managesClinicalRecords', 'managesMembers', 'managesTemplates'], []],
  [clinician, it_admin, ['managesMembers'], ['seesPatients']],
])('from %s to %s a person gains %j and loses %j', (from, to, gained, lost) => {
  const changes = teamRolePermissionChanges(from, to)
  expect(changes.gained.map(({ key }) => key)).toEqual(gained)
  expect(changes.lost.map(({ key }) => key)).toEqual(lost)
})

const ownerOf = { name: 'Riverside', role: owner }

const formerClinic = (id: number, deletesAt: string | null = null) => ({
  id,
  name: 'Harbor Family Practice',
  endedAt: '2031-01-05',
  deletionScheduledAt: deletesAt,
  deletesAt,
})
const [ended, goesFirst, goesLast] = [
  formerClinic(1),
  formerClinic(2, '2031-03-01'),
  formerClinic(3, '2031-04-01'),
]

test('of several former clinics, the one that nobody deletes yet comes first, then the last to go', () => {
  expect(clinicToDeleteFirst([goesFirst, ended])).toBe(ended)
  expect(clinicToDeleteFirst([goesFirst, goesLast])).toBe(goesLast)
})

test.each([
  ['a clinician', { name: 'Riverside', role: clinician }, [], undefined, 'member'],
  ['an owner alone', ownerOf, [member(1, owner), member(4, clinician)], undefined, 'soleOwner'],
  ['an owner beside another', ownerOf, [member(1, owner), member(2, owner)], undefined, 'owner'],
  ['an owner whose members are not loaded', ownerOf, undefined, undefined, 'soleOwner'],
  ['who owned a clinic that ended', null, undefined, ended, 'inactiveOwner'],
  ['whose former clinic is being deleted', null, undefined, goesLast, 'deletionScheduled'],
  ['who works alone', null, undefined, undefined, null],
] as const)('what keeps the account of %s', (_, team, members, former, block) => {
  expect(accountDeletionBlockOf(team, members, former)).toBe(block)
})

test('colleagues for a care team are neither the user nor an IT admin', () => {
  const members = [member(1, owner), member(4, clinician), member(5, it_admin)]
  expect(otherClinicalMembers(members, 1)).toEqual([member(4, clinician)])
})
