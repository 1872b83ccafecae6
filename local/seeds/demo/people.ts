/*
 * Creates the demo's users, teams and memberships, and returns the two owners whose practices can
 * be seeded further. `worksAlone` makes a user with a team of the same id, while `clinic` and
 * `member` build a shared team and add people to it one by one. The ids are written out because
 * other seeds refer to users by number, such as 3 and 4.
 */
import type { Role, StoredTeam, StoredUser } from '../../core/people/people.ts'
import { newTeam } from '../../core/people/teams.ts'
import { newUser } from '../../core/people/new-user.ts'
import type { World } from '../../core/world/world.ts'
import { DEMO_ONE_TIME_CODE, DEMO_PASSWORD, settledUser } from '../new-user.ts'

const DAY_MS = 86_400_000

/** Everybody who can sign in, with the workspaces they work in. */
export function people(world: World): { owner: StoredUser; solo: StoredUser } {
  const owner = riverside(world)
  const solo = worksAlone(world, 6, 'solo', 'Grace Whitfield', {
    pipeline: 'prerecorded',
    max_session_seconds: 3_600,
    has_sorvanta_account: true,
    gmail_offered: true,
  })
  worksAlone(world, 7, 'twofactor', 'Tomás Vidal', { one_time_code: DEMO_ONE_TIME_CODE })
  // Calls `newUser` directly and not `settledUser`, as the other users do, so the password is
  // passed here.
  newUser(world, {
    id: 8,
    name: 'Nora Ellis',
    email_address: address('new'),
    password: DEMO_PASSWORD,
    team_id: newTeam(world, { id: 8 }).id,
  })
  clinicsWithOldAgreements(world)
  worksAlone(world, 12, 'terms', 'Amina Farah', { accepted_current_terms: false })
  ownerOfEndedClinics(world)
  worksAlone(world, 14, 'invited', 'Lena Sorensen')
  refusedAccounts(world)
  return { owner, solo }
}

function riverside(world: World): StoredUser {
  const team = clinic(world, 1, 'Riverside Clinic')
  const owner = member(world, team, 1, 'owner', 'Olivia Reyes', 'owner', {
    gmail_offered: true,
    // Only testers see enhanced transcripts.
    is_testing_user: true,
  })
  member(world, team, 2, 'owner2', 'Samuel Okafor', 'owner')
  member(world, team, 3, 'admin', 'Priya Nair', 'clinical_admin')
  member(world, team, 4, 'clinician', 'Daniel Brandt', 'clinician')
  member(world, team, 5, 'it', 'Marta Lindqvist', 'it_admin')
  return owner
}

function clinicsWithOldAgreements(world: World): void {
  // The two deadlines for accepting the agreement again: ten days ahead and one day past. Both
  // members of Hillcrest share the second, so the owner and a clinician can be compared in the
  // same situation.
  const soon = { baa_reaccept_by: world.clock.time(10 * DAY_MS) }
  const overdue = { baa_reaccept_by: world.clock.time(-DAY_MS) }
  member(world, clinic(world, 2, 'Lakeside Practice'), 9, 'soon', 'Ben Achterberg', 'owner', soon)
  const hillcrest = clinic(world, 3, 'Hillcrest Clinic')
  member(world, hillcrest, 10, 'overdue', 'Carla Mendes', 'owner', overdue)
  member(world, hillcrest, 11, 'overdue.member', 'Jonas Wirth', 'clinician', overdue)
}

function ownerOfEndedClinics(world: World): void {
  // Felix keeps a workspace of his own, team 13, and belongs to the two ended clinics through
  // memberships alone.
  const felix = worksAlone(world, 13, 'ended', 'Felix Moreau')
  const ended_at = world.clock.time(-20 * DAY_MS)
  // Both ended 20 days ago. The second is also due for deletion: scheduled 4 days ago and carried
  // out in 26, which makes 30 days in between.
  const ended = [
    { id: 131, name: 'Moreau and Partners', ended_at },
    {
      id: 132,
      name: 'Harbour Street Clinic',
      ended_at,
      deletion_scheduled_at: world.clock.time(-4 * DAY_MS),
      deletes_at: world.clock.time(26 * DAY_MS),
    },
  ]
  for (const team of ended) {
    newTeam(world, { kind: 'clinic', ...team })
    const joined_at = felix.created_at
    // `member` would create another user, so the row is written directly. Its id is the team's:
    // with the user's id, as `member` has it, both rows would share one.
    world
      .collection('team_members')
      .put({ id: team.id, team_id: team.id, user_id: felix.id, role: 'owner', joined_at })
  }
}

/** People whose sign-in is refused. */
function refusedAccounts(world: World): void {
  // Nothing but accounts, with no user or team behind them; `refusal` carries the reason.
  const accounts = world.collection('accounts')
  const password = DEMO_PASSWORD
  accounts.put({ id: address('deleted'), name: 'Deleted Person', password, refusal: 'account_deleted' })
  accounts.put({
    id: address('partner'),
    name: 'Partner Person',
    password,
    refusal: 'email_linked_to_partner',
  })
}

/**
 * `known` is spread last, here as in `member`, so a caller can override any default.
 */
function worksAlone(world: World, id: number, local: string, name: string, known: Partial<StoredUser> = {}) {
  const team_id = newTeam(world, { id }).id
  return settledUser(world, { id, name, email_address: address(local), team_id, ...known })
}

function clinic(world: World, id: number, name: string): StoredTeam {
  // The clinic accepted its agreement the moment it was created, 200 days ago.
  const created_at = world.clock.time(-200 * DAY_MS)
  return newTeam(world, { id, kind: 'clinic', name, created_at, baa_accepted_at: created_at })
}

function member(
  world: World,
  { id: team_id }: StoredTeam,
  id: number,
  local: string,
  name: string,
  role: Role,
  known: Partial<StoredUser> = {},
): StoredUser {
  // The user comes first, because the membership takes its joining date from it. The row reuses
  // the user's id, which works as long as a user has one membership made this way.
  const user = settledUser(world, { id, name, email_address: address(local), team_id, ...known })
  world.collection('team_members').put({ id, team_id, user_id: id, role, joined_at: user.created_at })
  return user
}

function address(local: string): string {
  return `${local}@demo.example`
}
