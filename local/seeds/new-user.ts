/*
 * Creates users who are past every first step, together with the sign-in values that seeded people
 * share.
 */
import { newUser } from '../core/people/new-user.ts'
import type { StoredUser } from '../core/people/people.ts'
import type { World } from '../core/world/world.ts'

export const DEMO_PASSWORD = 'Local-pass-1'
export const DEMO_ONE_TIME_CODE = '123456'

type Person = Partial<StoredUser> & Pick<StoredUser, 'id' | 'name' | 'email_address'>

/** Someone who has signed everything, been through the welcome steps and recorded before. */
export function settledUser(world: World, person: Person): StoredUser {
  const joined = world.clock.time(-200 * 86_400_000)
  // `person` is spread last, so whatever a caller passes wins over these defaults. That is how the
  // `empty` seed takes back `has_recorded_visit` and `last_visit_duration`. Joining lies 200 days
  // before the world's clock.
  return newUser(world, {
    created_at: joined,
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    week_starts_on: 'monday',
    onboarding_completed: true,
    referral_source: 'colleague',
    last_visit_duration: 30,
    has_recorded_visit: true,
    baa_covered: true,
    baa_accepted_at: joined,
    baa_source: 'scribe',
    accepted_current_terms: true,
    terms_accepted_at: joined,
    mic_permission_granted_at: joined,
    mic_permission_source: 'web',
    password: DEMO_PASSWORD,
    ...person,
  })
}
