/*
 * Lets a user connect outside sources, see how they stand and take them back. Connecting takes two
 * calls: the first checks the BAA confirmation and starts a consent, the second claims its outcome
 * and stores it. State lies in two collections, one row per user and connector and one account per
 * user and provider, so Google Drive and Gmail share an account. Both are found by ids put
 * together from text, so writers and readers must build them alike. Removing a connector drops its
 * account only when no other connector of that provider is left.
 */
import { z } from 'zod'
import { created } from '../core/server/answers.ts'
import { calendarConnectionOf } from '../core/practice/calendar.ts'
import type { Call } from '../core/server/call.ts'
import { without } from '../core/world/collection.ts'
import { claimConsent, type ConnectorStatus, type Provider, startConsent } from '../core/practice/consents.ts'
import type { Module, Services } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'
import type { World } from '../core/world/world.ts'

export type FileConnector = 'google_drive' | 'gmail' | 'dropbox'

type StoredConnector = {
  /** User and connector: `1 gmail`. */
  id: string
  user_id: number
  connector: FileConnector
  provider: Provider
  status: ConnectorStatus
  last_used_at: string | null
  granted_scopes: string[]
}

type StoredConnectorAccount = {
  /** User and provider: `1 google`. */
  id: string
  user_id: number
  provider: Provider
  email: string
  /**
   * Null counts as not confirmed when a connector is connected.
   */
  baa_confirmed_at: string | null
}

type StoredConnectorRequest = {
  id: number
  user_id: number
  tool_name: string
  use_case: string | null
  created_at: string
}

declare module '../core/world/world.ts' {
  // Merged into the world's own interface, so that `world.collection` knows these names and the
  // types of their rows.
  interface Collections {
    connectors: StoredConnector
    connector_accounts: StoredConnectorAccount
    connector_requests: StoredConnectorRequest
  }
}

/**
 * Holds the same names as FileConnector, and their order here is the order of the rows in the
 * overview.
 */
const connectorName = z.enum(['google_drive', 'gmail', 'dropbox'])

/** Outside services whose data the assistant may read. */
export const connectors: Module = (services) => {
  connectorOverview(services)
  connectorRequests(services)
  connectorAccess(services)
}

function connectorOverview({ api, world }: Services): void {
  api.get('connectors', ({ user }) => {
    // Gmail is listed only for users to whom it is offered; the other connectors are listed for
    // everybody.
    const offered = connectorName.options.filter((connector) => connector !== 'gmail' || user.gmail_offered)
    return {
      accounts: world
        .collection('connector_accounts')
        .filter(({ user_id }) => user_id === user.id)
        .map((it) => without(it, 'id', 'user_id')),
      connectors: [
        calendarRow(world, user.id),
        ...offered.map((connector) => rowOf(world, user.id, connector)),
      ],
    }
  })
}

/** Wishes for tools that cannot be connected yet. */
function connectorRequests({ api, world }: Services): void {
  api.post('connectors/requests', (call) => {
    const input = call.read(
      z.object({
        tool_name: z.string().trim().min(1).max(100),
        use_case: z.string().trim().max(500).nullish(),
      }),
    )
    // With `||` an empty text becomes null as well: a use case of three spaces is trimmed to
    // nothing and stored as null.
    const use_case = input.use_case || null
    const created_at = world.clock.time()
    const request = world
      .collection('connector_requests')
      .add({ user_id: call.user.id, tool_name: input.tool_name, use_case, created_at })
    return created(without(request, 'user_id'))
  })
}

/** Given by a consent at the provider, taken back here. */
function connectorAccess({ api, world }: Services): void {
  const accounts = world.collection('connector_accounts')

  api.post('connectors/:connector/connect', (call) => {
    const connector = connectorOf(call)
    const { baa_confirmed, client } = call.read(
      z.object({
        baa_confirmed: z.boolean().default(false),
        client: z.enum(['web', 'desktop']).default('web'),
      }),
    )
    const provider = providerOf(connector)
    const account = accounts.get(`${call.user.id} ${provider}`)
    // A confirmation counts for the whole provider. Whoever confirmed it for Google Drive can
    // connect Gmail without sending it again.
    if (!baa_confirmed && !account?.baa_confirmed_at) refuse('baa_confirmation_required')
    // Before the first claim there is no account to write to, so the time is then set by the
    // claim. An earlier time is kept.
    if (account) account.baa_confirmed_at ??= world.clock.time()
    return startConsent(world, call.user, connector, client)
  })

  api.post('connectors/:connector/claim', (call) => {
    const connector = connectorOf(call)
    const { state } = call.read(z.object({ state: z.string() }))
    const outcome = claimConsent(world, call.user, state, connector)
    if (outcome === 'unknown') refuse('not_found')
    if (outcome === 'forbidden') refuse('connector_grant_claim_forbidden')
    const user_id = call.user.id
    const provider = providerOf(connector)
    // An outcome with any other status leaves the account as it is, but its status and scopes are
    // still stored on the connector below.
    if (outcome.status === 'connected') {
      const baa_confirmed_at = world.clock.time()
      accounts.put({
        id: `${user_id} ${provider}`,
        user_id,
        provider,
        email: outcome.email,
        baa_confirmed_at,
      })
    }
    const { status, scopes: granted_scopes } = outcome
    const id = `${user_id} ${connector}`
    // Claiming again writes to the same id, with the new status and scopes and with `last_used_at`
    // back at null.
    world
      .collection('connectors')
      .put({ id, user_id, connector, provider, status, last_used_at: null, granted_scopes })
    return rowOf(world, user_id, connector)
  })

  api.delete('connectors/:connector', (call) => {
    const connector = connectorOf(call)
    const { id: userId } = call.user
    world.collection('connectors').remove(`${userId} ${connector}`)
    // Picked files hang on the Drive connector and not on the Google account, so they go even if
    // Gmail stays connected.
    if (connector === 'google_drive') forgetDriveFiles(world, userId)
    const provider = providerOf(connector)
    // Must come after the removal above, or the connector's own row would keep the account alive.
    // With Drive and Gmail connected, user 1 keeps `1 google` after deleting Gmail and loses it
    // after deleting Drive too.
    const isProviderUsed = world
      .collection('connectors')
      .find((other) => other.user_id === userId && other.provider === provider)
    if (!isProviderUsed) accounts.remove(`${userId} ${provider}`)
  })
}

function connectorOf(call: Call): FileConnector {
  // A name outside the list is answered as not found, not as invalid input.
  return connectorName.safeParse(call.text('connector')).data ?? refuse('not_found')
}

function providerOf(connector: FileConnector): Provider {
  return connector === 'dropbox' ? 'dropbox' : 'google'
}

function rowOf(world: World, userId: number, connector: FileConnector) {
  const stored = world.collection('connectors').get(`${userId} ${connector}`)
  if (stored) return without(stored, 'id', 'user_id')
  // No row is stored until a claim, so this stands in for it. Unlike a stored row it has no
  // `granted_scopes`.
  return { connector, provider: providerOf(connector), status: 'not_connected', last_used_at: null }
}

/** The calendar has a connection of its own; the overview tells how it stands. */
function calendarRow(world: World, userId: number) {
  const { status } = calendarConnectionOf(world, userId)
  // The overview has one word for both ways of losing the calendar; other states pass through
  // unchanged.
  const isLost = status === 'needs_reconnect' || status === 'revoked'
  return {
    connector: 'google_calendar',
    provider: 'google',
    status: isLost ? 'access_lost' : status,
    last_used_at: null,
  }
}

function forgetDriveFiles(world: World, userId: number): void {
  const files = world.collection('drive_files')
  for (const file of files.filter(({ user_id }) => user_id === userId)) files.remove(file.id)
}
