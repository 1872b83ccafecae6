import { AxiosError, type AxiosAdapter, type AxiosResponse } from 'axios'
import { afterEach, expect, test, vi } from 'vitest'
import { apiClient, bareApiClient, isNotFoundError, sorvantaApiClient, statusOf } from './api'
import { registerBackendSession } from './backend-session'
import { postEventStream } from './event-stream'
import { hasNoAnswer } from './failure-class'
import { APP_VERSION } from '../environment/env'

const onSessionExpired = vi.fn(() => Promise.resolve())
const onMaintenance = vi.fn(() => Promise.resolve())

registerBackendSession({
  accessToken: () => 'secret',
  sessionNumber: () => 3,
  onSessionExpired,
  onMaintenance,
})

afterEach(() => {
  vi.unstubAllGlobals()
  vi.clearAllMocks()
})

const answering =
  (status: number, data: unknown, headers = {}): AxiosAdapter =>
  async (config) => {
    const answer: AxiosResponse = { status, statusText: '', headers, data, config }
    if (status < 400) return answer
    throw new AxiosError('Refused', undefined, config, null, answer)
  }

async function headersOf(client: Pick<typeof apiClient, 'get'>) {
  const { config } = await client.get('me', { adapter: answering(200, {}) })
  return ['Authorization', 'X-Client', 'X-App-Version'].map((name) => config.headers.get(name) ?? null)
}

test('only the desktop application says who it is and sends its token', async () => {
  expect(await headersOf(apiClient)).toEqual([null, null, null])

  // A page learns where it runs before its own code loads.
  vi.stubGlobal('window', { IS_DESKTOP_APP: true })
  vi.resetModules()
  const desktop = await import('./api')
  expect(await headersOf(desktop.apiClient)).toEqual([null, 'desktop', APP_VERSION])

  const session = await import('./backend-session')
  session.registerBackendSession({ accessToken: () => 'secret' })
  expect(await headersOf(desktop.apiClient)).toEqual(['Bearer secret', 'desktop', APP_VERSION])
  expect(await headersOf(desktop.bareApiClient)).toEqual([null, null, null])
  expect(await headersOf(desktop.sorvantaApiClient)).toEqual([null, 'web', null])
})

test('answers arrive in camelCase unless their reader converts them, failures as they were sent', async () => {
  const body = { visit_count: 1, people: [{ first_name: 'Ana' }] }
  const adapter = answering(200, body)
  const converted = { visitCount: 1, people: [{ firstName: 'Ana' }] }
  expect((await apiClient.get('visits', { adapter })).data).toEqual(converted)
  expect((await bareApiClient.get('visits', { adapter })).data).toEqual(converted)
  expect((await apiClient.get('visits', { adapter, skipCamelKeys: true })).data).toBe(body)
  await expect(apiClient.get('visits', { adapter: answering(404, body) })).rejects.toMatchObject({
    response: { data: body },
  })
})

test.each([200, 404])("a web page with status %i in the backend's place is no answer", async (status) => {
  const headers = { 'content-type': 'text/html; charset=utf-8' }
  const adapter = answering(status, '<h1>Guest Wi-Fi</h1>', headers)
  for (const client of [apiClient, bareApiClient]) {
    const failure: unknown = await client.get('visits/12', { adapter }).catch((error: unknown) => error)
    expect([hasNoAnswer(failure), isNotFoundError(failure)]).toEqual([true, false])
  }
})

test('a file that the assistant wrote may be a web page', async () => {
  const adapter = answering(200, new Blob(), { 'content-type': 'text/html' })
  await expect(apiClient.get('chats/1/files/a', { adapter, responseType: 'blob' })).resolves.toBeDefined()
})

const clients = { apiClient, bareApiClient, sorvantaApiClient }
const maintenance = { error: { code: 'maintenance' } }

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
  const options = 'options' in rule ? rule.options : {}
  const request = clients[rule.client].get('visits', {
    adapter: answering(rule.status, rule.body),
    ...options,
  })
  await expect(request).rejects.toMatchObject({ response: { status: rule.status } })

  const reactions = [
    ...onSessionExpired.mock.calls.map(() => 'expired'),
    ...onMaintenance.mock.calls.map(() => 'maintenance'),
  ]
  expect(reactions).toEqual(rule.reactions)
  if (reactions[0] === 'expired') expect(onSessionExpired).toHaveBeenCalledWith(3)
})

test.each([
  { session: 'ours', isSent: true },
  { session: 'foreign', isSent: false },
] as const)(
  'while a link signs somebody in nothing is sent, and afterwards only into our own session: $session',
  async ({ session, isSent }) => {
    const ask = vi.fn(() => Promise.resolve(Response.json({})))
    vi.stubGlobal('fetch', ask)
    let settle = () => {}
    const known = new Promise<void>((resolve) => (settle = resolve)).then(() => session)
    registerBackendSession({ untilSessionIsKnown: () => known })
    const requests = [
      apiClient.get('visits').then(({ status }) => status, statusOf),
      apiClient.put('visits/1', {}, { outlastsPage: true }).then(({ status }) => status, statusOf),
      postEventStream('/chats/1/messages', {}).then(({ status }) => status),
    ]
    await new Promise((resolve) => setTimeout(resolve))
    expect(ask).not.toHaveBeenCalled()

    settle()
    expect(await Promise.all(requests)).toEqual(isSent ? [200, 200, 200] : [401, 401, 401])
    expect(ask).toHaveBeenCalledTimes(isSent ? 3 : 0)
    expect(onSessionExpired).toHaveBeenCalledTimes(isSent ? 0 : 3)
    registerBackendSession({ untilSessionIsKnown: () => undefined })
  },
)

test('a long request goes up compressed where the backend has said that it takes that, and is not lost where it does not', async () => {
  const backend = { says: {}, refuses: false }
  const sent: (string | null)[] = []
  vi.stubGlobal('fetch', async (asked: Request) => {
    const coding = asked.headers.get('Content-Encoding')
    if (asked.method === 'GET') return Response.json({}, { headers: backend.says })
    sent.push(coding)
    if (coding && backend.refuses) return Response.json({}, { status: 415 })
    const body = coding ? asked.body?.pipeThrough(new DecompressionStream('gzip')) : asked.body
    return Response.json(await new Response(body).json(), { headers: backend.says })
  })
  const save = async (text: string) => {
    const { data } = await apiClient.put('visits/1', { text })
    expect(data).toEqual({ text })
  }
  const long = 'It hurts here. '.repeat(1_000)

  await save(long)
  backend.says = { 'Accept-Encoding': 'gzip' }
  await apiClient.get('visits/1')
  await save(long)
  await save('Short.')
  backend.refuses = true
  await save(long)
  expect(sent).toEqual([null, 'gzip', null, 'gzip', null])
})
