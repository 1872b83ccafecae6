import type { PostHog } from 'posthog-js/dist/module.slim.no-external'
import { APP_VERSION } from '../environment/env'
import { getClientType, getOperatingSystem } from '@/utils/client-environment'
import { lateLibrary } from '@/utils/drawing/late-library'
import { isAnalyticsEnabled, productAnalytics } from './product'
import type { EventProperties, PersonProperties, SuperProperties } from './properties'
import { storeFirstArrival } from './stored-addresses'
import { getDocumentLocation, getWebClientId, isWebAnalyticsEnabled, sendWebHit, setWebUser } from './web'

/** The one way by which the screens report usage. Nothing here ever fails or is waited for. */

type EventName = keyof EventProperties

type EventArguments<Name extends EventName> = EventProperties[Name] extends undefined
  ? [properties?: undefined, timestamp?: number]
  : [properties: EventProperties[Name], timestamp?: number]

/** What may be said to web analytics. Guests don't wait for the list. */
const allowed = lateLibrary(() => import('./allowed-properties'))

const superProperties: SuperProperties = {
  client_type: getClientType(),
  os: getOperatingSystem(),
  app_version: APP_VERSION,
}

function describeBrowser(client: PostHog) {
  client.register({ ...superProperties })
  storeFirstArrival(client)
}

export function initAnalytics() {
  if (isAnalyticsEnabled) void productAnalytics.start()
  productAnalytics.use(describeBrowser)
  if (!isWebAnalyticsEnabled) return
  getWebClientId()
  void allowed.start()
}

/** Sends one usage event. `timestamp` (ms) is for an event that happened earlier, elsewhere. */
export function track<Name extends EventName>(name: Name, ...details: EventArguments<Name>) {
  captureEvent(name, ...details)
  if (!isWebAnalyticsEnabled) return
  const location = getDocumentLocation()
  allowed.use(({ usageOf }) => sendWebHit(name, usageOf({ ...details[0] }), location))
}

/** Like `track`, but to product analytics alone. */
export function captureEvent<Name extends EventName>(name: Name, ...details: EventArguments<Name>) {
  const [properties, timestamp = Date.now()] = details
  productAnalytics.use((client) => client.capture(name, properties, { timestamp: new Date(timestamp) }))
}

/** Whom the events from now on are about. The e-mail address goes to product analytics alone. */
export function identify({
  userId,
  email,
  properties,
}: {
  userId: string
  email: string
  properties: PersonProperties
}) {
  productAnalytics.use((client) => client.identify(userId, { ...properties, email }))
  allowed.use(({ usageOf }) => setWebUser({ id: userId, properties: usageOf(properties) }))
}

/** Forgets who the events are about: the next person on this computer is somebody else. */
export function resetAnalytics() {
  productAnalytics.use((client) => {
    client.reset()
    describeBrowser(client)
  })
  allowed.use(() => setWebUser())
}
