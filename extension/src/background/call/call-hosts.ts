// Where the call platforms live. The card's list of pages (shared/call-card-matches.json) names the same hosts.

export const GOOGLE_MEET_HOST = 'meet.google.com'
export const ZOOM_DOMAINS = ['zoom.us', 'zoomgov.com']
export const DOXY_ME_DOMAIN = 'doxy.me'
export const TEAMS_LIVE_HOST = 'teams.live.com'
export const TEAMS_WORK_HOSTS = [
  'teams.microsoft.com',
  'teams.cloud.microsoft',
  'teams.microsoft.us',
  'gov.teams.microsoft.us',
  'dod.teams.microsoft.us',
]
export const WEBEX_DOMAIN = 'webex.com'
export const WHEREBY_DOMAIN = 'whereby.com'
export const SIMPLEPRACTICE_VIDEO_HOST = 'video.simplepractice.com'
export const THERAPYNOTES_PORTAL_DOMAIN = 'therapyportal.com'
export const JANE_DOMAIN = 'janeapp.com'
export const SESSIONS_HEALTH_HOST = 'meet.sessionshealth.com'
export const GOTO_MEETING_HOST = 'meet.goto.com'
export const GOTO_APP_HOST = 'app.goto.com'
export const GOTO_LEGACY_DOMAIN = 'gotomeeting.com'
export const RINGCENTRAL_HOST = 'v.ringcentral.com'
export const JITSI_HOST = 'meet.jit.si'
export const JAAS_HOST = '8x8.vc'
export const FACETIME_HOST = 'facetime.apple.com'

// What else stands on hosts where any first word of a path could be a room.

const words = (list: string) => new Set(list.trim().split(/\s+/))

export const DOXY_ME_SITE_HOSTS = words('api app blog developer docs help status support')
export const DOXY_ME_SITE_PAGES = words(`
  about account api app assets blog careers contact download en enterprise es faq features help hipaa integrations
  legal login logout partners patients plans pricing privacy providers resources security sign-in sign-up signin
  signup static terms v2
`)
export const WHEREBY_SITE_HOSTS = words(
  'api blog careers developer developers docs embed help status support',
)
export const WHEREBY_SITE_PAGES = words(`
  about assets blog business careers dashboard developers download embed features help information integrations
  legal login logout org partners press pricing privacy resources security settings sign-in sign-up signin signup
  static support terms user
`)
export const JITSI_SITE_PAGES = words('css fonts images lang libs moderated sounds static')
