import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startDemo } from '../test-people.ts'

type Demo = Awaited<ReturnType<typeof startDemo>>
let demo: Demo

beforeAll(async () => {
  demo = await startDemo()
})
beforeEach(() => demo.world.reset('demo'))
afterAll(() => demo.close())

/** Fills in the consent page and answers where it leads. */
async function consent(address: string, choice: Record<string, string>): Promise<URL> {
  const response = await fetch(address, {
    method: 'POST',
    body: new URLSearchParams(choice),
    redirect: 'manual',
  })
  return new URL(response.headers.get('Location') ?? '')
}

test('a calendar is connected by the user who asked for it, once', async () => {
  const [solo, owner] = [demo.as('solo'), demo.as('owner')]
  const { data } = await solo('POST', 'integrations/google-calendar/connect', { client: 'web' })
  const back = await consent(data.authorization_url, {
    answer: 'allow',
    account: 'solo@demo.example',
    scope: 'https://www.googleapis.com/auth/calendar.events.readonly',
  })
  const { claim, ...rest } = Object.fromEntries(back.searchParams)
  expect([back.pathname, rest]).toEqual([
    '/integrations/google-calendar/complete/',
    { status: 'connected', client: 'web' },
  ])
  const path = 'integrations/google-calendar/connection/claim'
  expect((await owner('POST', path, { claim })).code).toBe('calendar_grant_claim_forbidden')
  expect((await solo('POST', path, { claim })).status).toBe(204)
  expect((await solo('POST', path, { claim })).status).toBe(404)
  expect((await solo('GET', 'integrations/google-calendar/connection')).data).toMatchObject({
    status: 'connected',
    has_calendar_list_scope: false,
    has_people_scope: false,
  })
})

const allow = { answer: 'allow', scope: 'some' }

test.each([
  [{ ...allow, account: 'owner@demo.example' }, 'connected'],
  [{ ...allow, account: 'front.desk@riverside.example' }, 'different_account'],
  [{ ...allow, account: 'someone@personal.example' }, 'personal_account'],
  [{ answer: 'allow', account: 'owner@demo.example' }, 'permission_not_granted'],
  [{ answer: 'deny', account: 'owner@demo.example' }, 'permission_not_granted'],
  [{ answer: 'fail', account: 'owner@demo.example' }, 'provider_no_response'],
])('Gmail after %j is %s', async (choice, status) => {
  const owner = demo.as('owner')
  const { data } = await owner('POST', 'connectors/gmail/connect', { baa_confirmed: true, client: 'web' })
  const back = await consent(data.authorization_url, choice)
  const state = back.searchParams.get('state')
  expect((await owner('POST', 'connectors/gmail/claim', { state })).data).toMatchObject({ status })
})
