import { expect, test } from 'vitest'
import { startDemo } from '../test-people.ts'

const MINUTE_MS = 60_000
const SUBSCRIPTION = {
  endpoint: 'https://push.example/1',
  keys: { auth: 'a', p_256_dh: 'b' },
  content_encoding: 'aes128gcm',
  pre_session_enabled: true,
}

test('a browser is reminded once, five minutes before, never of what was dismissed, nor after its session', async () => {
  const { world, as, send, close } = await startDemo()
  world.clock.freeze(true)
  const owner = as('owner')
  const starting = async (name: string, minutes: number) =>
    (await owner('POST', 'visits', { name, start_date: world.clock.time(minutes * MINUTE_MS) })).data.id
  const later = (minutes: number) => world.clock.moveTo(world.clock.now() + minutes * MINUTE_MS)
  const reminders = () =>
    world.log
      .all()
      .flatMap((entry) => (entry.kind === 'event' && entry.source === 'web-push' ? [entry.properties] : []))

  world.collection('visits').clear()
  // Working hours: nobody comes then.
  const hours = { start_at: world.clock.time(20 * MINUTE_MS), end_at: world.clock.time(500 * MINUTE_MS) }
  for (const event of world.collection('calendar_events').all()) Object.assign(event, hours)
  const [first, second] = [await starting('Soon', 20), await starting('Later', 60)]
  await owner('POST', 'push/subscriptions', SUBSCRIPTION)
  later(14)
  expect(reminders()).toEqual([])
  later(2)
  expect(reminders()).toEqual([
    {
      title: 'Your session starts in 5 minutes',
      body: 'Open Halvend to start it.',
      openUrl: `http://localhost:5173/?pre_session=visit-${first}`,
      tag: `pre-session-visit-${first}`,
      dismissUrl: expect.stringMatching(/^\/api\/push\/appointments\/k.+\/dismissal$/),
    },
  ])

  world.push('web-push', undefined, { visit_id: second })
  const { secret } = world.collection('reminders').get(`1 visit-${second}`) ?? {}
  expect((await send('', 'POST', `push/appointments/${secret}/dismissal`)).status).toBe(204)
  later(60)
  await starting('Last', 20)
  await owner('POST', 'auth/token/revoke')
  later(20)
  expect(reminders()).toHaveLength(1)
  await close()
})
