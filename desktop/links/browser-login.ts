const LOCAL_WEB_APPLICATION = 'http://localhost:5173'

/** Where the browser signs in for the desktop application. That page ends with a link that brings the sign-in back. */
export function buildBrowserLoginUrl(state: string, environment: NodeJS.ProcessEnv = process.env): string {
  const { WEB_LOGIN_URL, DESKTOP_START_URL = LOCAL_WEB_APPLICATION } = environment
  const url = new URL(WEB_LOGIN_URL ?? `${DESKTOP_START_URL.replace(/\/$/, '')}/login`)
  url.searchParams.set('client', 'desktop')
  url.searchParams.set('state', state)
  return url.href
}
