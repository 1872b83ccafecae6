/*
 * Drives a demo server through its API to pin down how clinics, memberships, roles and agreements
 * behave. One server serves all the tests, and its world is reset before each of them, so the
 * numeric ids in paths rely on the demo data that a reset puts back. A test picks a person by
 * name, gets a function that sends calls as that person, and judges by status, refusal code or
 * data. Where an answer doesn't show enough, the stored world is read or changed directly.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startDemo } from '../test-people.ts'

type Demo = Awaited<ReturnType<typeof startDemo>>
/**
 * Assigned in `beforeAll`, so it may be read only while a test or hook runs. The tables of
 * `test.each` are built earlier, which is why they name people as plain strings.
 */
let demo: Demo

beforeAll(async () => {
  demo = await startDemo()
})
beforeEach(() => demo.world.reset('demo'))
afterAll(() => demo.close())

test('joining a clinic pauses the own workspace; leaving brings it back', async () => {
  const [owner, invited] = [demo.as('owner'), demo.as('invited')]
  const workspace = async () => {
    const { team_kind, team_role } = (await invited('GET', 'me')).data
    // The stored `team_id` is what the team handlers compare, so it is checked beside the two
    // fields of the answer.
    return [team_kind, team_role, demo.world.collection('users').get(14)?.team_id]
  }
  expect(await workspace()).toEqual(['individual', 'owner', 14])

  const { id } = (await invited('POST', 'team-invitations/accept', { token: '42' })).data
  expect(await workspace()).toEqual(['clinic', 'clinician', 1])
  expect((await invited('GET', 'team-invitations/42')).code).toBe('team_invitation_already_accepted')
  // Another invitation is refused while the person is in a clinic, but the refusal doesn't use it
  // up: the same call succeeds at the end, after the removal.
  expect((await invited('POST', 'me/team-invitations/2/accept')).code).toBe('already_in_clinic_team')

  expect((await owner('DELETE', `team/members/${id}`)).status).toBe(204)
  expect(await workspace()).toEqual(['individual', 'owner', 14])
  // What another clinic has sent counts again.
  expect((await invited('POST', 'me/team-invitations/2/accept')).status).toBe(200)
})

test('a chat stays in the workspace that it was begun in, and waits there', async () => {
  const [owner, invited] = [demo.as('owner'), demo.as('invited')]
  const join = async (path: string) => (await invited('POST', path)).data.id
  const begin = async () => (await invited('POST', 'chats', { kind: 'general' })).data.id
  // Shows the chats from both sides: the ids that the list gives, and the status of opening each
  // one directly. A chat that is missing from the list but could still be opened by its id would
  // show up here.
  const seen = async (chats: number[]) => {
    const listed: { id: number }[] = (await invited('GET', 'chats')).data
    const opened = await Promise.all(chats.map((id) => invited('GET', `chats/${id}`)))
    return { listed: listed.map(({ id }) => id), opened: opened.map(({ status }) => status) }
  }

  const own = await begin()
  const membership = await join('me/team-invitations/1/accept')
  const clinical = await begin()
  // `own` was begun before joining and `clinical` after it, so within the clinic only the second
  // is listed, and the first answers 404 as if it didn't exist.
  expect(await seen([own, clinical])).toEqual({ listed: [clinical], opened: [404, 200] })

  await owner('DELETE', `team/members/${membership}`)
  expect(await seen([own, clinical])).toEqual({ listed: [own], opened: [200, 404] })

  await owner('POST', 'team/invitations', { email: 'invited@demo.example', role: 'clinician' })
  // The first invitation is spent, so a new one was sent. The list may hold others for this
  // person, so the last entry is taken as the newest.
  const [{ id: again }] = (await invited('GET', 'me/team-invitations')).data.slice(-1)
  await join(`me/team-invitations/${again}/accept`)
  expect(await seen([own, clinical])).toEqual({ listed: [clinical], opened: [404, 200] })
})

// A row holds the person, method, path, body and expected status. The last two rows show the order
// of the checks in the member lookup: member 1 is in the owner's team but is the owner, which
// gives 403, while member 9 isn't found in that team, which gives 404.
test.each([
  ['owner', 'PATCH', 'team', { name: 'Riverside' }, 200],
  ['admin', 'PATCH', 'team', { name: 'Riverside' }, 403],
  ['admin', 'PATCH', 'team/members/4', { role: 'it_admin' }, 200],
  ['admin', 'PATCH', 'team/members/4', { role: 'owner' }, 403],
  ['admin', 'DELETE', 'team/members/2', undefined, 403],
  ['it', 'POST', 'team/invitations', { email: 'a@mail.example', role: 'clinician' }, 201],
  ['it', 'POST', 'team/invitations', { email: 'a@mail.example', role: 'owner' }, 403],
  ['clinician', 'POST', 'team/invitations', { email: 'a@mail.example', role: 'clinician' }, 403],
  ['it', 'POST', 'visits', { start_date: '2031-05-04T09:30:00Z' }, 403],
  ['it', 'POST', 'patients', { first_name: 'Ann', last_name: 'Lee' }, 403],
  ['it', 'POST', 'chats', { kind: 'general' }, 403],
  ['owner', 'PATCH', 'team/members/1', { role: 'clinician' }, 403],
  ['owner', 'PATCH', 'team/members/9', { role: 'clinician' }, 404],
])('%s may %s %s with %j: %i', async (name, method, path, body, status) => {
  expect((await demo.as(name)(method, path, body)).status).toBe(status)
})

test('one address has one open invitation: the newer says the role', async () => {
  const [owner, it] = [demo.as('owner'), demo.as('it')]
  // Gives the roles instead of a count, so that one comparison covers both how many invitations
  // are open and which of them won. Addresses are compared in lower case.
  const roles = () =>
    demo.world
      .collection('team_invitations')
      .filter(({ email, state }) => email.toLowerCase() === 'a@mail.example' && state === 'pending')
      .map(({ role }) => role)
  await it('POST', 'team/invitations', { email: 'a@mail.example', role: 'clinician' })
  // This address differs from the one before only by its capital letter and has to count as the
  // same, so one pending invitation is left, with the newer role.
  await owner('POST', 'team/invitations', { email: 'A@mail.example', role: 'owner' })
  expect(roles()).toEqual(['owner'])
  // Who may not invite an owner doesn't take an owner's invitation back either.
  expect((await it('POST', 'team/invitations', { email: 'a@mail.example', role: 'clinician' })).status).toBe(
    403,
  )
  // The refused call must not have changed the open invitation on its way.
  expect(roles()).toEqual(['owner'])
})

// `link` is what the token of the first mail yields once a second invitation has gone out. Open
// and expired invitations take on the new role, while revoked and declined ones keep answering
// with how they ended.
test.each([
  { state: 'open', link: 'it_admin' },
  { state: 'expired', link: 'it_admin' },
  { state: 'revoked', link: 'team_invitation_revoked' },
  { state: 'declined', link: 'team_invitation_declined' },
])('whose $state invitation is sent again reads by the link of the first mail: $link', async (first) => {
  const [owner, invited] = [demo.as('owner'), demo.as('new')]
  const invite = async (role: string) =>
    (await owner('POST', 'team/invitations', { email: 'new@demo.example', role })).data.id
  const id = await invite('clinician')
  // Takes what follows `token=` in the mail. This has to happen before the second invitation, or
  // the last mail could be a newer one.
  const token = String(demo.lastMail()?.['text']).split('token=')[1]
  // Eight days pass on the world's clock alone; no call touches the invitation itself.
  if (first.state === 'expired') demo.world.clock.moveTo(demo.world.clock.now() + 8 * 86_400_000)
  if (first.state === 'revoked') await owner('DELETE', `team/invitations/${id}`)
  if (first.state === 'declined') await invited('POST', `me/team-invitations/${id}/decline`)

  await invite('it_admin')
  const { code, data } = await invited('GET', `team-invitations/${token}`)
  // A refusal carries a code and a successful answer carries a role, so one column of the table
  // can hold either.
  expect(code ?? data.role).toBe(first.link)
})

test.each([
  ['is removed', 'DELETE', undefined],
  ['may see no patients any more', 'PATCH', { role: 'it_admin' }],
])('what a clinician who %s had under way is over, for it is closed to them', async (_, method, change) => {
  const [owner, clinician] = [demo.as('owner'), demo.as('clinician')]
  const { data: open } = await clinician('PUT', 'visits/126', { status: 'in_progress' })
  expect(open['status']).toBe('in_progress')
  const chat = `chats/${(await clinician('POST', 'chats', { kind: 'general' })).data.id}`
  const asked = { message: 'Tell me everything #long', locale: 'en', timezone: 'UTC' }
  // The stream is opened here but its text is read only after the membership has changed, so that
  // the change meets an answer that is still under way.
  const answer = await demo.openStream('clinician', `${chat}/messages`, asked)

  await owner(method, 'team/members/4', change)
  // Read as the owner, because the visit is closed to the clinician by now.
  expect((await owner('GET', 'visits/126')).data['status']).toBe('completed')
  expect(await answer.text()).toContain('turn_stopped')
  expect((await clinician('GET', chat)).status).toBe(404)
})

test('the patients of whoever becomes an IT admin have nobody, until the role is changed back', async () => {
  const owner = demo.as('owner')
  // Looks at patient 4 in two ways that have to agree: through the filter for unassigned patients
  // and through the care team in the patient's own answer.
  const aisha = async () => {
    const unassigned: { id: number }[] = (await owner('GET', 'patients?filter[unassigned]=1')).data
    const { care_team } = (await owner('GET', 'patients/4')).data
    return { isUnassigned: unassigned.some(({ id }) => id === 4), care_team }
  }
  const before = await aisha()
  expect(before).toMatchObject({ isUnassigned: false, care_team: [{ name: 'Daniel Brandt' }] })
  await owner('PATCH', 'team/members/4', { role: 'it_admin' })
  expect(await aisha()).toEqual({ isUnassigned: true, care_team: [] })
  // Changing a role leaves the patients' `care_team_ids` alone, unlike removing a member, so going
  // back to clinician restores the earlier picture exactly.
  await owner('PATCH', 'team/members/4', { role: 'clinician' })
  expect(await aisha()).toEqual(before)
})

test('a clinic whose agreement is overdue begins nothing, but finishes the session that is open', async () => {
  const { clock } = demo.world
  const member = demo.as('overdue.member')
  const user = demo.world.collection('users').get(11)
  const newVisit = () => member('POST', 'visits', { start_date: clock.time() })
  // Writes to the stored user directly: a date one day before now is overdue, and null means that
  // nothing is due.
  const setOverdue = (isOverdue: boolean) =>
    Object.assign(user ?? {}, { baa_reaccept_by: isOverdue ? clock.time(-86_400_000) : null })
  setOverdue(false)
  // Both visits have to exist, and one has to be running, before the agreement falls due, since
  // creating and starting visits is what gets refused afterwards.
  const [open, planned] = [(await newVisit()).data.id, (await newVisit()).data.id]
  await member('PUT', `visits/${open}`, { status: 'in_progress' })
  setOverdue(true)

  const refused = await Promise.all([
    newVisit(),
    member('PUT', `visits/${planned}`, { status: 'in_progress' }),
    member('POST', `visits/${planned}/transcript-token`),
    member('POST', 'me/dictate/transcript-token'),
    member('POST', 'chats', { kind: 'general' }),
  ])
  // Expects one such code per call, however many calls the list above holds.
  expect(refused.map(({ code }) => code)).toEqual(refused.map(() => 'agreement_required'))

  expect((await member('POST', `visits/${open}/transcript-token`)).status).toBe(200)
  // The order matters: the open session may pause, resume and finish. Once it is completed, the
  // same change to `in_progress` counts as a new beginning and is refused below.
  for (const status of ['paused', 'in_progress', 'completed'])
    expect((await member('PUT', `visits/${open}`, { status })).status).toBe(200)
  expect((await member('PUT', `visits/${open}`, { status: 'in_progress' })).code).toBe('agreement_required')
})

test('an owner signs the agreement for the whole clinic', async () => {
  // Read as the member, who may not sign, so a null after the owner's signature shows that it
  // reached other people in the clinic.
  const isDue = async () => (await demo.as('overdue.member')('GET', 'me')).data['baa_reaccept_by']
  expect((await demo.as('overdue.member')('POST', 'me/baa/acceptance')).status).toBe(403)
  expect(await isDue()).not.toBeNull()
  expect((await demo.as('overdue')('POST', 'me/baa/acceptance')).status).toBe(200)
  expect(await isDue()).toBeNull()
})

test("a clinic's agreement covers all members with its own date, and nobody who has left", async () => {
  const [owner, joining] = [demo.as('owner'), demo.as('new')]
  const agreement = async (person: typeof owner) => {
    const { baa_covered, baa_accepted_at } = (await person('GET', 'me')).data
    return { baa_covered, baa_accepted_at }
  }
  await owner('POST', 'team/invitations', { email: 'new@demo.example', role: 'owner' })
  const [{ id: invitation }] = (await joining('GET', 'me/team-invitations')).data
  const { id } = (await joining('POST', `me/team-invitations/${invitation}/accept`)).data
  // Compared with the owner's answer and not with a fixed date: whoever joins gets the clinic's
  // date, not the day of joining.
  expect(await agreement(joining)).toEqual(await agreement(owner))
  await owner('DELETE', `team/members/${id}`)
  expect(await agreement(joining)).toEqual({ baa_covered: false, baa_accepted_at: null })
})
