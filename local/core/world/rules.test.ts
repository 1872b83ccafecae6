/*
 * Plays rules against a running server: a test sends operations to the control interface, makes
 * real calls, and compares the answers with what the handlers did. The handlers registered at the
 * start leave their trace in `saved`, which tells work that was carried out apart from an answer
 * that arrived. One server serves all tests, so rules, `saved` and the pace are set back before
 * each of them.
 */
import { once } from 'node:events'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { eventStream } from '../server/event-stream.ts'
import { startTestServices } from './test-services.ts'

type Services = Awaited<ReturnType<typeof startTestServices>>
let services: Services
let saved: number

beforeAll(async () => {
  services = await startTestServices(({ api, sockets }) => {
    api.put('notes/:id', () => {
      saved += 1
    })
    // Adds the length of the body instead of 1, so a test can tell that the whole text was read.
    api.unguarded.put('file', async ({ context }) => {
      saved += (await context.req.text()).length
    })
    // `saved` goes up only after the last frame was sent, so it shows whether the handler ran to
    // its end.
    api.unguarded.post('story', (call) =>
      eventStream(call, 'stories/1', async ({ send }) => {
        await send({ token: 'Once ' })
        await send({ token: 'upon\n' })
        await send('persisted', { id: 1 })
        saved += 1
      }),
    )
    sockets.on('/speech', (socket) =>
      socket.onMessage(() => [1, 2, 3].forEach((turn) => socket.send({ turn }))),
    )
  })
})
afterAll(() => services.close())
// Resetting the rules also drops calls that are still held, so none of them goes on during the
// next test. A pace of 1 ms in place of the default 25 keeps the streams short.
beforeEach(() => {
  saved = 0
  services.world.rules.reset()
  services.world.settings.pace_ms = 1
})

/** The status of one save; 0 stands for a lost connection. */
const save = () =>
  services.call('PUT', '/api/notes/1').then(
    ({ status }) => status,
    () => 0,
  )

/**
 * One after the other, since `skip` and `times` count calls in the order they come in.
 */
async function saves(count: number): Promise<number[]> {
  const statuses: number[] = []
  for (let left = count; left > 0; left -= 1) statuses.push(await save())
  return statuses
}

// The first row, traced: call 1 takes `skip` from 1 to 0 and passes, calls 2 and 3 use up `times`,
// which removes the rule, and call 4 passes, so two are stored. Without `times` a rule works once;
// `times: 0` never wears out. The caller is user 1, so a rule for user 2 does not match.
test.each([
  ['fails twice after one that passes', { status: 503, skip: 1, times: 2 }, [204, 503, 503, 204], 2],
  ['gets the usual status of a code', { code: 'forbidden' }, [403, 204], 1],
  ['finds the network gone until released', { status: 0, times: 0 }, [0, 0, 0], 0],
  ['is stored although its answer is lost', { lose: true }, [0, 204], 2],
  ['is let through for another user', { status: 500, user: 2 }, [204], 1],
])('a save %s', async (_what, effects, statuses, stored) => {
  await services.control({ rule: { on: 'PUT /api/notes/*', ...effects } })
  expect(await saves(statuses.length)).toEqual(statuses)
  expect(saved).toBe(stored)
})

test('the newest rule wins, and a held call goes on when it is released', async () => {
  await services.control([
    { rule: { on: '* /api/**', status: 500 } },
    { rule: { on: 'PUT /api/notes/1', hold: true } },
  ])
  const held = save()
  // Wait until the call is held: a release that came earlier would take away the rule itself, and
  // the save would then meet the 500.
  await expect.poll(() => services.world.log.last()).toMatchObject({ on: 'PUT /api/notes/1', status: null })
  expect(saved).toBe(0)
  await services.control({ release: { on: 'PUT /api/notes/1' } })
  expect([await held, await save()]).toEqual([204, 500])
})

test('a call is carried out although its sender has gone', async () => {
  await services.control({ rule: { on: 'PUT /api/file', hold: true } })
  const gone = new AbortController()
  const { signal } = gone
  const call = fetch(`${services.address}/api/file`, { method: 'PUT', body: 'Hello.', signal })
  // The server must have the call before the sender goes, or there would be nothing to carry out.
  await expect.poll(() => services.world.log.last()).toMatchObject({ on: 'PUT /api/file' })
  gone.abort()
  await expect(call).rejects.toThrow('aborted')
  // Without `on`, a release concerns every rule and every held call.
  await services.control({ release: {} })
  await expect.poll(() => saved).toBe('Hello.'.length)
})

test('an event stream ends with [DONE]; cut in the middle, its work is still done', async () => {
  const whole = await services.call('POST', '/api/story')
  expect(await whole.text()).toBe(
    'data: {"token":"Once "}\n\ndata: {"token":"upon\\n"}\n\nevent: persisted\ndata: {"id":1}\n\ndata: [DONE]\n\n',
  )
  await services.control({ rule: { on: 'POST /api/story', cut_after: 1 } })
  const cut = await services.call('POST', '/api/story')
  await expect(cut.text()).rejects.toThrow('terminated')
  // The whole story has already counted 1; the 2 comes from the one that was cut after its first
  // frame.
  await expect.poll(() => saved).toBe(2)
})

test('a socket closes after so many messages from the server', async () => {
  const close = { code: 1011, reason: 'gone' }
  await services.control({ rule: { on: 'SOCKET /speech', cut_after: 2, close } })
  const socket = new WebSocket(`${services.address.replace('http', 'ws')}/speech`)
  const messages: string[] = []
  socket.on('message', (message: Buffer) => messages.push(message.toString()))
  // One message makes the server send three turns; the third is never received, because the rule
  // closes the socket after two.
  socket.on('open', () => socket.send('hello'))
  const [code, reason] = await once(socket, 'close')
  expect([messages, code, String(reason)]).toEqual([['{"turn":1}', '{"turn":2}'], 1011, 'gone'])
})

test('a mistyped operation is refused, and records are merged deeply', async () => {
  // `staus` is misspelt on purpose: an unknown key must be refused, not ignored.
  expect((await services.control({ rule: { on: 'GET /api/me', staus: 500 } })).status).toBe(400)
  await services.control({
    set: { path: 'users/1', value: { onboarding: { calendar_method: 'connected' } } },
  })
  const { name, onboarding } = services.world.collection('users').get(1) ?? {}
  expect([name, onboarding?.calendar_method, onboarding?.desktop_app_method]).toEqual([
    'Ada',
    'connected',
    null,
  ])
})
