import type { StoredUser } from '../core/people.ts'
import type { World } from '../core/world.ts'

type Person = Partial<StoredUser> & Pick<StoredUser, 'id' | 'name' | 'email_address' | 'team_id'>

/** Someone who has signed everything, been through the welcome steps and recorded before. */
export function settledUser(world: World, person: Person): StoredUser {
  const joined = world.clock.time(-200 * 86_400_000)
  return world.collection('users').put({
    created_at: joined,
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    week_starts_on: 'monday',
    onboarding_completed: true,
    referral_source: 'colleague',
    last_visit_duration: 30,
    default_note_template_id: null,
    has_recorded_visit: true,
    is_testing_user: false,
    has_sorvanta_account: false,
    memory: null,
    baa_covered: true,
    baa_reaccept_by: null,
    baa_accepted_at: joined,
    baa_source: 'scribe',
    accepted_current_terms: true,
    terms_accepted_at: joined,
    requested_calendar_provider: null,
    calendar_first_connected_at: null,
    desktop_download_clicked_at: null,
    desktop_link_emailed_at: null,
    desktop_first_opened_at: null,
    desktop_active: false,
    mic_permission_granted_at: joined,
    mic_permission_source: 'web',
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
    password: 'Local-pass-1',
    one_time_code: null,
    pipeline: 'realtime',
    max_session_seconds: null,
    gmail_offered: false,
    ...person,
  })
}
