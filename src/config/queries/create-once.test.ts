import { MutationObserver } from '@tanstack/react-query'
import { beforeEach, expect, test } from 'vitest'
import { apiClient } from '../backend/api'
import { ownRequest } from '../backend/own-request'
import { fakeBackend } from '../testing/fake-backend'
import { createOnce } from './create-once'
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
  const mutate = createOnce(create, find)
  const button = new MutationObserver(queryClient, {
    mutationFn: (input: string) => ownRequest((step) => mutate(input, step)),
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
