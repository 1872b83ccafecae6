import { z } from 'zod'
import { refuse } from '../server/refusal.ts'
import type { World } from '../world/world.ts'

/**
 * Who people are and what they may do. A user works in one workspace at a time (`team_id`): their own, or a
 * clinic. Patients, visits and templates carry the `team_id` of the workspace they belong to.
 */

export const teamRole = z.enum(['owner', 'clinical_admin', 'clinician', 'it_admin'])
export type Role = z.infer<typeof teamRole>
export type UserRef = { id: number; name: string }
export type EditStamp = { edited_at: string | null; edited_by: UserRef | null }

export type Session = { id: string; kind: 'cookie' | 'bearer'; user_id: number; opened_at: string }

export type StoredTeam = {
  id: number
  kind: 'individual' | 'clinic'
  name: string | null
  created_at: string
  clinicians_see_every_patient: boolean
  /** When an owner last signed for the clinic. Who works alone signs for themselves. */
  baa_accepted_at: string | null
  ended_at: string | null
  deletion_scheduled_at: string | null
  deletes_at: string | null
}

export type StoredTeamMember = { id: number; team_id: number; user_id: number; role: Role; joined_at: string }

type OnboardingStep = 'connected' | 'other_provider' | 'installed' | 'detected' | 'already_added' | 'download'

export type StoredUser = {
  id: number
  name: string
  email_address: string
  created_at: string
  timezone: string | null
  week_starts_on: 'sunday' | 'monday'
  onboarding_completed: boolean
  referral_source: string | null
  last_visit_duration: number | null
  default_note_template_id: number | null
  has_recorded_visit: boolean
  is_testing_user: boolean
  has_sorvanta_account: boolean
  memory: string | null
  baa_covered: boolean
  baa_reaccept_by: string | null
  baa_accepted_at: string | null
  baa_source: 'scribe' | 'sorvanta' | null
  accepted_current_terms: boolean
  terms_accepted_at: string | null
  requested_calendar_provider: string | null
  calendar_first_connected_at: string | null
  desktop_download_clicked_at: string | null
  desktop_link_emailed_at: string | null
  desktop_first_opened_at: string | null
  desktop_active: boolean
  mic_permission_granted_at: string | null
  mic_permission_source: 'desktop_app' | 'web' | null
  extension_detected_at: string | null
  extension_version: string | null
  onboarding: {
    desktop_app_completed_at: string | null
    browser_extension_completed_at: string | null
    calendar_completed_at: string | null
    mobile_app_completed_at: string | null
    desktop_app_method: OnboardingStep | null
    browser_extension_method: OnboardingStep | null
    calendar_method: OnboardingStep | null
  }
  /** The workspace that the user works in now. */
  team_id: number
  /** Hidden: never part of an answer. The own workspace, which waits while the user works in a clinic. */
  paused_team_id: number | null
  password: string
  one_time_code: string | null
  pipeline: 'realtime' | 'prerecorded'
  max_session_seconds: number | null
  gmail_offered: boolean
  dictionary: string[]
  /** Deleted accounts stay, so that records still name who made them. */
  is_deleted: boolean
}

export function userRef(world: World, id: number | null): UserRef | null {
  const user = world.collection('users').get(id)
  return user ? { id: user.id, name: user.name } : null
}

export function teamOf(world: World, user: StoredUser): StoredTeam {
  const team = world.collection('teams').get(user.team_id)
  if (!team) throw new Error(`User ${user.id} has no workspace.`)
  return team
}

export function isInClinic(world: World, user: StoredUser): boolean {
  return teamOf(world, user).kind === 'clinic'
}

/** An individual is `owner` of their own workspace. */
export function roleOf(world: World, user: StoredUser): Role {
  const isMembership = (member: StoredTeamMember) =>
    member.user_id === user.id && member.team_id === user.team_id
  return world.collection('team_members').find(isMembership)?.role ?? 'owner'
}

/** 403 unless the user has one of these roles. */
export function requireRole(world: World, user: StoredUser, ...roles: Role[]): void {
  if (!roles.includes(roleOf(world, user))) refuse('forbidden')
}

/** A clinic signs for all of its members. The last day to sign counts to its end in UTC. */
function isCovered(world: World, user: StoredUser): boolean {
  const lastDay = isInClinic(world, user) ? user.baa_reaccept_by?.slice(0, 10) : undefined
  return user.baa_covered && (!lastDay || world.clock.time().slice(0, 10) <= lastDay)
}

/** For whatever begins anew with patients' data. */
export function requireAgreement(world: World, user: StoredUser): void {
  if (!isCovered(world, user)) refuse('agreement_required')
}

export function seesEveryPatient(world: World, user: StoredUser): boolean {
  const role = roleOf(world, user)
  return (
    role === 'owner' ||
    role === 'clinical_admin' ||
    (role === 'clinician' && teamOf(world, user).clinicians_see_every_patient)
  )
}

type PatientAccess = { team_id: number; care_team_ids: number[]; is_enabled: boolean }

export function canOpenPatient(world: World, user: StoredUser, patient: PatientAccess): boolean {
  if (patient.team_id !== user.team_id || !patient.is_enabled) return false
  if (seesEveryPatient(world, user)) return true
  return roleOf(world, user) === 'clinician' && patient.care_team_ids.includes(user.id)
}

type VisitAccess = { team_id: number; user_id: number }

/** `patient` is the visit's patient when there is one that still exists. */
export function canSeeVisit(
  world: World,
  user: StoredUser,
  visit: VisitAccess,
  patient: PatientAccess | undefined,
): boolean {
  const role = roleOf(world, user)
  if (visit.team_id !== user.team_id || role === 'it_admin') return false
  if (role === 'owner' || role === 'clinical_admin' || visit.user_id === user.id) return true
  return patient !== undefined && canOpenPatient(world, user, patient)
}
