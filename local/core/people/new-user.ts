import type { StoredUser } from './people.ts'
import { newTeam } from './teams.ts'
import type { World } from '../world/world.ts'

/** Someone who has just signed up: alone in a workspace of their own, with everything still to do. */
export function newUser(
  world: World,
  known: Partial<StoredUser> & Pick<StoredUser, 'name' | 'email_address'>,
): StoredUser {
  const users = world.collection('users')
  const id = known.id ?? world.newId('users')
  return users.put({
    id,
    created_at: world.clock.time(),
    timezone: null,
    week_starts_on: 'sunday',
    onboarding_completed: false,
    referral_source: null,
    last_visit_duration: null,
    default_note_template_id: null,
    has_recorded_visit: false,
    is_testing_user: false,
    has_sorvanta_account: false,
    memory: null,
    baa_covered: false,
    baa_reaccept_by: null,
    baa_accepted_at: null,
    baa_source: null,
    accepted_current_terms: false,
    terms_accepted_at: null,
    requested_calendar_provider: null,
    calendar_first_connected_at: null,
    desktop_download_clicked_at: null,
    desktop_link_emailed_at: null,
    desktop_first_opened_at: null,
    desktop_active: false,
    mic_permission_granted_at: null,
    mic_permission_source: null,
    extension_detected_at: null,
    extension_version: null,
    onboarding: {
      desktop_app_completed_at: null,
      browser_extension_completed_at: null,
      calendar_completed_at: null,
      mobile_app_completed_at: null,
      desktop_app_method: null,
      browser_extension_method: null,
      calendar_method: null,
    },
    team_id: known.team_id ?? newTeam(world, { id: world.newId('teams') }).id,
    paused_team_id: null,
    password: '',
    one_time_code: null,
    pipeline: 'realtime',
    max_session_seconds: null,
    gmail_offered: false,
    dictionary: [],
    is_deleted: false,
    ...known,
  })
}
