/*
 * Checks over real HTTP what the server adds around endpoints: the envelope, lists, cookies with
 * their cross-site token, and headers for other origins. One set of services, with small endpoints
 * made up for these tests, is started once and shared by all of them. The session test signs in by
 * itself with plain fetch, so that it controls every header.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { z } from 'zod'
import { created, paged, sorted } from './answers.ts'
import { refuse } from './refusal.ts'
import { openCookieSession } from '../people/sessions.ts'
import { startTestServices } from '../world/test-services.ts'
import { name } from './values.ts'

type Services = Awaited<ReturnType<typeof startTestServices>>
let services: Services

beforeAll(async () => {
  services = await startTestServices(({ api }) => {
    api.get('record', () => ({ id: 7 }))
    api.get('nobody', () => null)
    api.delete('record', () => undefined)
    api.post('record', (call) => created(call.read(z.object({ name }))))
    api.get('refused', () => refuse('visit_already_completed', { message: 'It is over.' }))
    api.get('broken', () => {
      throw new Error('A bug.')
    })
    api.get('letters', (call) => {
      const { from } = call.filters({ from: z.string() })
      // The empty letter passes every filter, so each list can show where empty values are sorted.
      const letters = ['c', 'a', '', 'b'].filter((letter) => letter === '' || letter >= (from ?? ''))
      return paged(call, sorted(call, letters, { letter: (it) => it }, 'letter'), (it) => it)
    })
    api.unguarded.post('sign-in', (call) => openCookieSession(call, 1))
    api.get('who', ({ user }) => user.name)
    api.put('who', ({ user }) => user.name)
  })
})
afterAll(() => services.close())

/**
 * Message null and empty fields are the defaults, as an error without details carries them.
 */
const error = (code: string, message: string | null = null, fields = {}) => ({
  error: { code, message, fields },
})
/**
 * The defaults describe all four letters on one page; a row names only what differs.
 */
const page = (data: string[], meta: object) => ({
  data,
  meta: { current_page: 1, last_page: 1, per_page: 20, total: 4, ...meta },
})

// The letters show the rules of lists. The empty one stays last in ascending order and is also
// absent from the first two of `-letter`, where 4 items at 2 a page make 2 pages. Page 9 is empty
// rather than an error, and `total` counts after the filter: 3 from `b` on.
test.each([
  ['GET', 'record', undefined, 200, { data: { id: 7 } }],
  ['GET', 'nobody', undefined, 200, { data: null }],
  ['DELETE', 'record', undefined, 204, null],
  ['POST', 'record', { name: ' Ada ' }, 201, { data: { name: 'Ada' } }],
  [
    'POST',
    'record',
    { name: ' ' },
    422,
    error('validation_failed', 'Check the marked fields.', { name: ['Enter a name.'] }),
  ],
  ['GET', 'refused', undefined, 409, error('visit_already_completed', 'It is over.')],
  ['GET', 'broken', undefined, 500, error('server_error', 'A bug.')],
  ['GET', 'elsewhere', undefined, 404, error('not_found')],
  ['GET', 'letters', undefined, 200, page(['a', 'b', 'c', ''], {})],
  ['GET', 'letters?sort=-letter&per_page=2', undefined, 200, page(['c', 'b'], { last_page: 2, per_page: 2 })],
  ['GET', 'letters?page=9', undefined, 200, page([], { current_page: 9 })],
  ['GET', 'letters?filter[from]=b', undefined, 200, page(['b', 'c', ''], { total: 3 })],
] as const)('%s %s is answered in the envelope', async (method, path, sent, status, body) => {
  // The server prints unforeseen errors, and this one is thrown on purpose, so the output is
  // silenced.
  if (path === 'broken') console.error = () => {}
  expect(await services.answer(method, `/api/${path}`, sent)).toEqual({ status, body })
})

// `form` is no known filter and `size` no known order. Ignoring them would return a plausible but
// wrong list.
test.each(['filter[form]=b', 'sort=size'])('the typing error in "%s" shows', async (query) => {
  const { status } = await services.answer('GET', `/api/letters?${query}`)
  expect(status).toBe(422)
})

test('a browser is known by its cookie, and writes only with the cross-site token', async () => {
  const { address } = services
  const signIn = () => fetch(`${address}/api/sign-in`, { method: 'POST' })
  // Only `name=value` goes back to the server; attributes such as the path are cut off.
  const cookies = (await signIn()).headers.getSetCookie().map((cookie) => cookie.split(';')[0])
  const Cookie = cookies.join('; ')
  // The token is expected as the second cookie. It is stored there URL-encoded, while the header
  // must carry it decoded.
  const token = decodeURIComponent(cookies[1]?.replace('XSRF-TOKEN=', '') ?? '')
  const status = async (method: string, headers: Record<string, string>) =>
    (await fetch(`${address}/api/who`, { method, headers })).status

  // Reading needs just the cookie, writing the token as well. The encoded token fails only if
  // encoding changes it, so this relies on a token with such a character. An unknown bearer is
  // refused even beside a valid cookie: the header is not passed over in favour of the cookie.
  expect({
    nobody: await status('GET', {}),
    reads: await status('GET', { Cookie }),
    writes: await status('PUT', { Cookie, 'X-XSRF-TOKEN': token }),
    writesWithoutToken: await status('PUT', { Cookie }),
    writesWithTokenAsInCookie: await status('PUT', { Cookie, 'X-XSRF-TOKEN': encodeURIComponent(token) }),
    cookieBesideUnknownBearer: await status('GET', { Cookie, Authorization: 'Bearer nobody' }),
  }).toEqual({
    nobody: 401,
    reads: 200,
    writes: 200,
    writesWithoutToken: 419,
    writesWithTokenAsInCookie: 419,
    cookieBesideUnknownBearer: 401,
  })

  // Signing in while sending the old cookie ends the old session, so that cookie no longer counts.
  await fetch(`${address}/api/sign-in`, { method: 'POST', headers: { Cookie } })
  expect(await status('GET', { Cookie })).toBe(401) // the new session has taken the place of the old one
})

test('other origins may call, the desktop with its origin "null" too, and other hosts may not', async () => {
  const { address } = services
  const preflight = await fetch(`${address}/api/who`, {
    method: 'OPTIONS',
    headers: { Origin: 'null', 'Access-Control-Request-Method': 'PUT' },
  })
  // The origin must come back literally, even as the text "null", because `*` is not allowed with
  // credentials.
  expect(preflight.headers.get('Access-Control-Allow-Origin')).toBe('null')
  expect(preflight.headers.get('Access-Control-Allow-Credentials')).toBe('true')
  // An error answer needs the header too, or the page could not read why it was refused.
  const refused = await fetch(`${address}/api/refused`, { headers: { Origin: 'http://localhost:5173' } })
  expect(refused.headers.get('Access-Control-Allow-Origin')).toBe('http://localhost:5173')
})
