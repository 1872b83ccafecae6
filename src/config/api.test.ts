/*
 * Loads the API clients afresh under a faked `window` and a registered session, then sends
 * requests through adapters that answer without a network. The cases compare the clients by the
 * headers they send, the key style of their answers and their reactions to failures. A load has to
 * follow a module reset, or the clients keep what they read from the earlier page.
 */
import type { AxiosAdapter, AxiosResponse, InternalAxiosRequestConfig } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

// The page is told where it runs before its own code loads, so every case loads the clients anew.

const onSessionExpired = vi.fn(() => Promise.resolve())
const onMaintenance = vi.fn(() => Promise.resolve())

beforeEach(() => {
  vi.resetModules()
})

// Clearing forgets the calls but keeps the implementations, so the next row counts from none and
// the callbacks still return a promise.
afterEach(() => {
  vi.unstubAllGlobals()
  vi.clearAllMocks()
})

/**
 * The order matters: `window` is stubbed before any import, and the session is registered with the
 * same fresh `backend-session` instance that `./api` then imports. A static import at the top
 * would register it with another instance.
 */
async function loadClients(page: { IS_DESKTOP_APP?: boolean } = {}, accessToken: string | null = null) {
  vi.stubGlobal('window', page)
  const { registerBackendSession } = await import('./backend-session')
  registerBackendSession({
    accessToken: () => accessToken,
    sessionNumber: () => 3,
    onSessionExpired,
    onMaintenance,
  })
  return import('./api')
}

/**
 * Takes the place of axios's transport. A custom adapter has to reject by itself, so from 400 on
 * it throws: 200 returns the answer, 404 throws with the answer attached as `response`.
 */
const answering =
  (status: number, data: unknown): AxiosAdapter =>
  async (config) => {
    const answer: AxiosResponse = { status, statusText: '', headers: {}, data, config }
    if (status < 400) return answer
    // Loaded with the clients, so that they know their own kind of failure.
    const { AxiosError } = await import('axios')
    throw new AxiosError('Refused', undefined, config, null, answer)
  }

/**
 * The adapter hands back the config it received, so these are the headers as they stood when the
 * request was sent. An absent header becomes null to compare plainly.
 */
async function headersOf(client: { get: (path: string, options: object) => Promise<AxiosResponse> }) {
  const { config } = await client.get('me', { adapter: answering(200, {}) })
  const { headers }: InternalAxiosRequestConfig = config
  return ['Authorization', 'X-Client', 'X-App-Version'].map((name) => headers.get(name) ?? null)
}

test('only the desktop application says who it is and sends its token', async () => {
  const inBrowser = await loadClients({}, 'secret')
  expect(await headersOf(inBrowser.apiClient)).toEqual([null, null, null])

  // `beforeEach` runs once for the whole test, so each further load needs its own reset.
  vi.resetModules()
  const signedOut = await loadClients({ IS_DESKTOP_APP: true })
  // Imported after the load, from the same set of modules as the clients.
  const { APP_VERSION } = await import('./env')
  expect(await headersOf(signedOut.apiClient)).toEqual([null, 'desktop', APP_VERSION])

  vi.resetModules()
  const signedIn = await loadClients({ IS_DESKTOP_APP: true }, 'secret')
  expect(await headersOf(signedIn.apiClient)).toEqual(['Bearer secret', 'desktop', APP_VERSION])
  expect(await headersOf(signedIn.bareApiClient)).toEqual([null, null, null])
  expect(await headersOf(signedIn.sorvantaApiClient)).toEqual([null, 'web', null])
})

test('answers arrive in camelCase unless their reader converts them, failures as they were sent', async () => {
  const { apiClient, bareApiClient } = await loadClients()
  const body = { visit_count: 1, people: [{ first_name: 'Ana' }] }
  const adapter = answering(200, body)
  const converted = { visitCount: 1, people: [{ firstName: 'Ana' }] }
  expect((await apiClient.get('visits', { adapter })).data).toEqual(converted)
  expect((await bareApiClient.get('visits', { adapter })).data).toEqual(converted)
  // `toBe` asks for the very same object: with the option the body isn't even copied.
  expect((await apiClient.get('visits', { adapter, skipCamelKeys: true })).data).toBe(body)
  await expect(apiClient.get('visits', { adapter: answering(404, body) })).rejects.toMatchObject({
    response: { data: body },
  })
})

const maintenance = { error: { code: 'maintenance' } }

// Of these statuses only 401 and 419 expire the session, and 503 counts as maintenance only with
// its code in the body. `skipAuthRedirect` silences the first reaction, not the second.
test.each([
  { client: 'apiClient', status: 401, body: {}, reactions: ['expired'] },
  { client: 'apiClient', status: 419, body: {}, reactions: ['expired'] },
  { client: 'apiClient', status: 401, body: {}, options: { skipAuthRedirect: true }, reactions: [] },
  { client: 'apiClient', status: 403, body: {}, reactions: [] },
  { client: 'apiClient', status: 503, body: {}, reactions: [] },
  { client: 'apiClient', status: 503, body: maintenance, reactions: ['maintenance'] },
  {
    client: 'apiClient',
    status: 503,
    body: maintenance,
    options: { skipAuthRedirect: true },
    reactions: ['maintenance'],
  },
  { client: 'bareApiClient', status: 401, body: {}, reactions: [] },
  { client: 'bareApiClient', status: 503, body: maintenance, reactions: ['maintenance'] },
  { client: 'sorvantaApiClient', status: 401, body: {}, reactions: [] },
  { client: 'sorvantaApiClient', status: 503, body: maintenance, reactions: [] },
] as const)('$client, $status $body.error.code $options: $reactions', async (rule) => {
  const client = (await loadClients())[rule.client]
  const options = 'options' in rule ? rule.options : {}
  const request = client.get('visits', { adapter: answering(rule.status, rule.body), ...options })
  // A reaction doesn't swallow the failure: the caller still gets the rejection with its status.
  await expect(request).rejects.toMatchObject({ response: { status: rule.status } })

  const reactions = [
    ...onSessionExpired.mock.calls.map(() => 'expired'),
    ...onMaintenance.mock.calls.map(() => 'maintenance'),
  ]
  expect(reactions).toEqual(rule.reactions)
  // 3 is what `sessionNumber` returned at registration; the expiry has to name that session.
  if (reactions[0] === 'expired') expect(onSessionExpired).toHaveBeenCalledWith(3)
})
