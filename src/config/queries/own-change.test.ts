import { MutationObserver } from '@tanstack/react-query'
import type { AxiosError } from 'axios'
import { beforeEach, expect, test } from 'vitest'
import { apiClient, deleteRecord, REPEATABLE } from '../backend/api'
import { fakeBackend } from '../testing/fake-backend'
import { ownChange, wasAnswerLost } from './own-change'
import { queryClient } from './query-client'

beforeEach(() => queryClient.clear())

const create = (name: string) =>
  apiClient.post<{ data: string }>('projects', { name }).then(({ data }) => data.data)
const find = (name: string) =>
  apiClient
    .get<{ data: string[] }>('projects')
    .then(({ data }) => data.data.find((made) => made === name) ?? null)

/** Presses the button as often as it takes. */
async function save(name: string) {
  const button = new MutationObserver(queryClient, {
    mutationFn: (input: string) =>
      ownChange(() => create(input), { find: () => find(input), isSentAgain: wasAnswerLost(input) }),
  })
  for (let presses = 1; ; presses += 1) {
    const made = await button.mutate(name).catch(() => null)
    if (made !== null) return { made, presses }
  }
}

test.each([
  { lost: 'the answer alone', isMade: true, offlineFor: 1, course: ['POST', 'GET'], presses: 1 },
  { lost: 'the line for a while', isMade: true, offlineFor: 2, course: ['POST', 'GET', 'GET'], presses: 2 },
  { lost: 'the request', isMade: false, offlineFor: 1, course: ['POST', 'GET', 'GET', 'POST'], presses: 2 },
])('what is saved while $lost is lost exists once', async ({ isMade, offlineFor, course, presses }) => {
  const stored: string[] = []
  const requests = fakeBackend(({ on }) => {
    const isLost = requests.length <= offlineFor
    if (on === 'POST projects' && (isMade || !isLost)) stored.push('Knee study')
    if (isLost) return 'no answer'
    return { data: on === 'POST projects' ? 'Knee study' : stored }
  })
  expect(await save('Knee study')).toEqual({ made: 'Knee study', presses })
  expect(requests.map(({ on }) => on.split(' ')[0])).toEqual(course)
  expect(stored).toEqual(['Knee study'])
})

test('a refusal is final: nothing is looked for, and the next try is sent at once', async () => {
  const requests = fakeBackend(() =>
    requests.length === 1 ? { status: 409, code: 'taken' } : { data: 'Knee study' },
  )
  expect(await save('Knee study')).toEqual({ made: 'Knee study', presses: 2 })
  expect(requests.map(({ on }) => on)).toEqual(['POST projects', 'POST projects'])
})

const isGone = { status: 404, code: 'not_found' }
const isTaken = { status: 409, code: 'taken' }
const toTrash = () => apiClient.post('projects/7/trash', undefined, REPEATABLE)

test.each([
  {
    change: 'a deletion that was made',
    send: () => deleteRecord('projects/7'),
    second: isGone,
    requests: 2,
    outcome: 'made',
  },
  { change: 'what is only set', send: toTrash, second: {}, requests: 2, outcome: 'made' },
  {
    change: 'what somebody else was quicker with',
    send: toTrash,
    second: isTaken,
    requests: 2,
    outcome: 409,
  },
  {
    change: 'what stays without an answer',
    send: toTrash,
    second: 'no answer',
    requests: 2,
    outcome: undefined,
  },
  {
    change: 'a mail that nobody can look for',
    send: () => apiClient.post('referrals/invitations'),
    second: {},
    requests: 1,
    outcome: undefined,
  },
] as const)('after a lost answer, $change ends as $outcome', async ({ send, second, requests, outcome }) => {
  const sent = fakeBackend(() => (sent.length === 1 ? 'no answer' : second))
  const ended = await ownChange(() => send().then(() => 'made')).then(
    (made) => made,
    (error: AxiosError) => error.response?.status,
  )
  expect(ended).toBe(outcome)
  expect(sent).toHaveLength(requests)
})
