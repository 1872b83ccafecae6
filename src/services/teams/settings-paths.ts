export const PROFILE_SETTINGS_PATH = '/settings/profile'
export const TEAMS_SETTINGS_PATH = '/settings/teams'
