// What else stands on the domains of platforms where any first word of a path, or any subdomain, could be a room.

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
