export const PROFILE_SETTINGS_PATH = '/settings/profile'
export const TEAMS_SETTINGS_PATH = '/settings/teams'

/** Settings of a person who records sessions: closed to those who only administer a clinic. */
export const PERSONAL_SETTINGS_PATHS = [
  '/settings/notifications',
  '/settings/calendar',
  '/settings/connections',
  '/settings/dictate',
  '/settings/general',
  '/settings/referrals',
] as const

/** Whether someone who works only in settings may open the path. */
export const isSettingsOnlyPath = (path: string) =>
  (path === '/settings' || path.startsWith('/settings/')) &&
  !PERSONAL_SETTINGS_PATHS.some((personal) => path.startsWith(personal))
