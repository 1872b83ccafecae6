import type { StoredUser } from '../people/people.ts'
import { newSecret } from '../people/sessions.ts'
import type { World } from '../world/world.ts'

export type Provider = 'google' | 'dropbox'
export type ConnectorStatus =
  | 'not_connected'
  | 'connected'
  | 'permission_not_granted'
  | 'access_lost'
  | 'personal_account'
  | 'provider_no_response'
  | 'different_account'

/** A user's way to a provider and back. What they chose there waits until they claim it, once. */
export type Consent = {
  id: string
  user_id: number
  connector: 'google_calendar' | 'google_drive' | 'gmail' | 'dropbox'
  client: 'web' | 'desktop'
  outcome: { status: ConnectorStatus; email: string; scopes: string[] } | null
}

export function startConsent(
  world: World,
  user: StoredUser,
  connector: Consent['connector'],
  client: Consent['client'],
): { authorization_url: string } {
  const provider: Provider = connector === 'dropbox' ? 'dropbox' : 'google'
  const { id } = world
    .collection('consents')
    .put({ id: newSecret(), user_id: user.id, connector, client, outcome: null })
  return { authorization_url: `${world.origin}/consent/${provider}?request=${id}` }
}

/** The finished consent; it can be claimed once, and only by the user who started it. */
export function claimConsent(world: World, user: StoredUser, id: string, connector: Consent['connector']) {
  const consents = world.collection('consents')
  const consent = consents.get(id)
  if (!consent?.outcome || consent.connector !== connector) return 'unknown'
  if (consent.user_id !== user.id) return 'forbidden'
  consents.remove(id)
  return consent.outcome
}
