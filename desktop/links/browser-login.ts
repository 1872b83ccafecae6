import { randomUUID } from 'node:crypto'

const LOCAL_WEB_APPLICATION = 'http://localhost:5173'

/**
 * Goes out with each sign-in and comes back in its link. Without it any web page could sign this application in to an
 * account of its own choice.
 */
export const signInState = randomUUID()

/** Where the browser signs in for the desktop application. That page ends with a link that brings the sign-in back. */
export function buildBrowserLoginUrl(environment: NodeJS.ProcessEnv = process.env): string {
  const { WEB_LOGIN_URL, DESKTOP_START_URL = LOCAL_WEB_APPLICATION } = environment
  const url = new URL(WEB_LOGIN_URL ?? `${DESKTOP_START_URL.replace(/\/$/, '')}/login`)
  url.searchParams.set('client', 'desktop')
  url.searchParams.set('state', signInState)
  return url.href
}
