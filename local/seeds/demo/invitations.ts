/*
 * Stores seven team invitations. The local helper describes a pending invitation of a clinician to
 * team 1, and each call overrides just the fields that set its case apart.
 */
import type { Role } from '../../core/people/people.ts'
import type { World } from '../../core/world/world.ts'
import type { StoredTeamInvitation } from '../../domains/team-invitations.ts'

const DAY_MS = 86_400_000
const RIVERSIDE = 1
const LAKESIDE = 2

/** Invitations in every state; the links lead to `/team-invitations/accept/?token=…`. */
export function invitations(world: World): void {
  const invite = (id: number, token: string, given: Partial<StoredTeamInvitation> = {}) =>
    world.collection('team_invitations').put({
      id,
      token,
      team_id: RIVERSIDE,
      email: 'invited@demo.example',
      role: 'clinician' satisfies Role,
      invited_by: 1,
      state: 'pending',
      expires_at: world.clock.time(5 * DAY_MS),
      created_at: world.clock.time(-2 * DAY_MS),
      ...given,
    })

  // A number on purpose: the client's router turns text that looks like JSON into numbers.
  invite(1, '42')
  // User 9 is the owner that `people.ts` gives to team 2, so the inviter belongs to the inviting
  // team.
  invite(2, 'invite-lakeside', { team_id: LAKESIDE, role: 'it_admin', invited_by: 9 })
  // A twelfth of a day: this one runs out in two hours.
  invite(3, 'invite-other', { email: 'colleague@demo.example', expires_at: world.clock.time(DAY_MS / 12) })
  // The state stays `pending`; the expiry time alone, one day back, makes the difference.
  invite(4, 'invite-expired', { expires_at: world.clock.time(-DAY_MS) })
  invite(5, 'invite-revoked', { state: 'revoked' })
  invite(6, 'invite-declined', { state: 'declined' })
  invite(7, 'invite-used', { state: 'accepted' })
}
