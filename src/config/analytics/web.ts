import { getClientType } from '@/utils/client-environment'
import { readLocal, readLocalJson, writeLocal } from '@/utils/storage/local-storage'
import { sanitizeRoute } from '@/utils/sanitize-route'
import { newWebClientId, nextWebSession, webSession, writeHit, type HitProperties } from './web-hit'
import { env } from '../environment/env'

/** Web analytics: one request a hit, nobody waits for it and no answer is read. */

const CLIENT_ID_KEY = 'ga4_client_id'
const SESSION_KEY = 'ga4_session'

export interface WebUser {
  id: string
  properties: HitProperties
}

export const isWebAnalyticsEnabled = Boolean(env.GA4_MEASUREMENT_ID)

let user: WebUser | undefined

/** Whom the hits from now on are about; nobody without an argument. */
export function setWebUser(signedIn?: WebUser) {
  user = signedIn
}

export function getWebClientId() {
  const known = readLocal(CLIENT_ID_KEY)
  if (known) return known
  const clientId = newWebClientId(Date.now())
  writeLocal(CLIENT_ID_KEY, clientId)
  return clientId
}

export function sendWebHit(name: string, properties: HitProperties, location: string) {
  if (!env.GA4_MEASUREMENT_ID) return
  const session = nextWebSession(readLocalJson(SESSION_KEY, webSession), Date.now())
  writeLocal(SESSION_KEY, JSON.stringify(session))
  const query = writeHit({
    measurementId: env.GA4_MEASUREMENT_ID,
    clientId: getWebClientId(),
    name,
    location,
    session,
    properties: { ...properties, client_type: getClientType() },
    user,
  })
  send(`${env.GA4_COLLECT_URL}?${query}`)
}

/** The desktop application's pages have no address of their own on the web: they report one that stands for it. */
export function getDocumentLocation() {
  const { origin, protocol, pathname, search, hash } = window.location
  if (env.ANALYTICS_VIRTUAL_HOST) return env.ANALYTICS_VIRTUAL_HOST + sanitizeRoute(hash.slice(1) || '/')
  return (origin === 'null' ? `${protocol}//` : origin) + sanitizeRoute(pathname + search + hash)
}

function send(address: string) {
  if ('sendBeacon' in navigator) navigator.sendBeacon(address)
  else fetch(address, { method: 'POST', keepalive: true }).catch(() => {})
}
