/*
 * Handles founding and changing a clinic, managing its members, and seeing or deleting clinics
 * that have ended. A clinic is no separate record: it is the founder's own workspace with its kind
 * changed. Handlers look up the record, check the caller's rights and only then change it in
 * place, so a refused call leaves nothing half done. Ended clinics are found through the owner
 * entries in `team_members`, and account deletion relies on the same search.
 */
import { z } from 'zod'
import { created } from '../core/server/answers.ts'
import type { Call } from '../core/server/call.ts'
import type { Module, Services } from '../core/server/module.ts'
import {
  isInClinic,
  requireRole,
  type StoredTeam,
  type StoredTeamMember,
  teamOf,
  teamRole,
} from '../core/people/people.ts'
import { refuse } from '../core/server/refusal.ts'
import { leaveTeam, requireMemberManager, toMember } from '../core/people/teams.ts'
import { name } from '../core/server/values.ts'
import type { World } from '../core/world/world.ts'
import { stopClosedAnswers } from './chat/access.ts'
import { completeOpen } from './visit/recording.ts'

/**
 * A flat 30 days, or 2,592,000,000 ms, whatever the length of the calendar month.
 */
const MONTH_MS = 30 * 86_400_000

export const teams: Module = (services) => {
  clinic(services)
  teamMembers(services)
  endedClinics(services)
}

function clinic({ api, world }: Services): void {
  api.post('team', (call) => {
    const input = call.read(z.object({ name, legal_name: name, accept_baa: z.literal(true) }))
    const { user } = call
    if (isInClinic(world, user)) refuse('already_in_clinic_team')
    // The workspace itself becomes the clinic, so its patients and visits come along.
    const now = world.clock.time()
    const clinic = { kind: 'clinic', name: input.name, baa_accepted_at: now }
    // `Object.assign` writes into the stored team, so its id stays the same and whatever refers to
    // that id remains valid.
    const team = Object.assign(teamOf(world, user), clinic)
    // The member list and the search for ended clinics both read `team_members`, so without this
    // entry the founder would be missing from both.
    world
      .collection('team_members')
      .add({ team_id: team.id, user_id: user.id, role: 'owner', joined_at: now })
    Object.assign(user, { baa_covered: true, baa_reaccept_by: null })
    return created(toTeam(team))
  })

  api.patch('team', (call) => {
    const team = ownClinic(call)
    team.name = call.read(z.object({ name })).name
    return toTeam(team)
  })

  api.patch('team/patient-access', (call) => {
    const team = ownClinic(call)
    const { clinicians_see_every_patient } = call.read(
      z.object({ clinicians_see_every_patient: z.boolean() }),
    )
    team.clinicians_see_every_patient = clinicians_see_every_patient
    return { clinicians_see_every_patient }
  })

  /** Only owners change the clinic itself. */
  function ownClinic({ user }: Call): StoredTeam {
    // The role alone wouldn't do, because somebody in an individual workspace is reported as its
    // owner too.
    if (!isInClinic(world, user)) refuse('forbidden')
    requireRole(world, user, 'owner')
    return teamOf(world, user)
  }
}

function teamMembers({ api, world }: Services): void {
  const members = world.collection('team_members')

  api.get('team/members', ({ user }) =>
    members.filter(({ team_id }) => team_id === user.team_id).map((member) => toMember(world, member)),
  )

  api.patch('team/members/:id', (call) => {
    const member = otherMember(call)
    const input = call.read(z.object({ role: teamRole }))
    // Checks the present role as well as the wanted one, so a caller can't change somebody whose
    // current role is out of their reach. It has to run before the assignment, which overwrites
    // the present role.
    requireMemberManager(world, call.user, member.role, input.role)
    member.role = input.role
    // Their session is closed to them from now on, and nobody else can end it.
    if (member.role === 'it_admin') closeWork(member)
    return toMember(world, member)
  })

  api.delete('team/members/:id', (call) => {
    const member = otherMember(call)
    requireMemberManager(world, call.user, member.role)
    leaveTeam(world, member)
    closeWork(member)
    // Only patients of this clinic are touched: a care team of [4, 7] becomes [7] when user 4
    // goes. `member.team_id` is read after `leaveTeam`, so the entry must still carry the clinic's
    // id then.
    for (const patient of world.collection('patients').filter(({ team_id }) => team_id === member.team_id)) {
      patient.care_team_ids = patient.care_team_ids.filter((id) => id !== member.user_id)
    }
  })

  /** What they had under way ends where it stands. */
  function closeWork({ user_id }: StoredTeamMember): void {
    // Both callers get here after the new role is stored or the member has left. Keep that order,
    // since what is closed to somebody depends on the change being in place.
    completeOpen(world, user_id, null)
    stopClosedAnswers(world, user_id)
  }

  /** Never oneself: the last owner could lock everybody out. */
  function otherMember(call: Call): StoredTeamMember {
    const member = members.get(call.id())
    // An unknown id gives undefined here, which is no team's id either, so it is refused just like
    // a member of another clinic.
    if (member?.team_id !== call.user.team_id) refuse('not_found')
    return member.user_id === call.user.id ? refuse('forbidden') : member
  }
}

function endedClinics({ api, world }: Services): void {
  api.get('teams/inactive', ({ user }) => endedTeams(world, user.id).map(toInactiveTeam))

  api.post('teams/:id/deletion', (call) => {
    const team = endedTeam(call)
    // Only dates are set, so the clinic stays listed and the deletion can be withdrawn for 30
    // days. Calling this again starts the 30 days afresh.
    team.deletion_scheduled_at = world.clock.time()
    team.deletes_at = world.clock.time(MONTH_MS)
    return toInactiveTeam(team)
  })

  api.delete('teams/:id/deletion', (call) => {
    const team = endedTeam(call)
    team.deletion_scheduled_at = null
    team.deletes_at = null
    return toInactiveTeam(team)
  })

  function endedTeam(call: Call): StoredTeam {
    // Searching among the caller's own ended clinics is also the permission check. Once the
    // deletion date has passed, the clinic is no longer found and can't be brought back.
    return endedTeams(world, call.user.id).find(({ id }) => id === call.id()) ?? refuse('not_found')
  }
}

function toTeam({ id, kind, name, created_at }: StoredTeam) {
  return { id, kind, name, created_at }
}

function toInactiveTeam({ id, name, ended_at, deletion_scheduled_at, deletes_at }: StoredTeam) {
  return { id, name, ended_at, deletion_scheduled_at, deletes_at }
}

/** Clinics that have ended and are not yet deleted, for those who owned them. */
export function endedTeams(world: World, userId: number): StoredTeam[] {
  const owned = world.collection('team_members').filter((it) => it.user_id === userId && it.role === 'owner')
  const ownedIds = new Set(owned.map(({ team_id }) => team_id))
  return world.collection('teams').filter(({ id, ended_at, deletes_at }) => {
    // The date takes effect by this comparison, without any removal. Both sides are times written
    // by the same clock, and a date equal to now already counts as deleted.
    const isDeleted = deletes_at !== null && deletes_at <= world.clock.time()
    return ownedIds.has(id) && ended_at !== null && !isDeleted
  })
}
