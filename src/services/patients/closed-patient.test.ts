import { QueryObserver } from '@tanstack/react-query'
import { beforeEach, expect, test } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import '@/services/visits' // knows which visits are in use
import { patientKeys } from './keys'
import { patientQueries } from './queries'

beforeEach(() => queryClient.clear())

const helen = { id: 1, first_name: 'Helen', last_name: 'Marsh', date_of_birth: null, is_enabled: true }

test.each(['forbidden', 'chat_patient_forbidden'])(
  'after the answer "%s" nothing of the patient stays in the page',
  async (code) => {
    let isOpen = true
    const requests = fakeBackend(() => (isOpen ? { data: helen } : { status: 403, code }))
    const readHelen = () => queryClient.fetchQuery({ ...patientQueries.detail(1), staleTime: 0 })
    await readHelen()
    queryClient.setQueryData(patientKeys.list({ page: 1 }), { data: [helen] })
    queryClient.setQueryData(['visits', 'list', {}], [{ patient: helen }])
    queryClient.setQueryData(['visits', 'detail', 5], { patient: helen, status: 'completed' })
    queryClient.setQueryData(['visits', 'detail', 6], { status: 'in_progress' })
    queryClient.setQueryData(['chats', 'list', {}], [{ title: 'Helen' }])

    isOpen = false
    await expect(readHelen()).rejects.toThrow('403')
    expect(requests).toHaveLength(2)
    const kept = queryClient.getQueryCache().getAll()
    expect(kept.map(({ queryKey, state }) => [...queryKey, state.data])).toEqual([
      ['patients', 'detail', 1, undefined],
      ['visits', 'detail', 6, { status: 'in_progress' }],
    ])
  },
)

test('what is on screen of the patient does not stay behind when their page closes', async () => {
  let isOpen = true
  fakeBackend(() => (isOpen ? { data: helen } : { status: 403, code: 'forbidden' }))
  const readHelen = () => queryClient.fetchQuery({ ...patientQueries.detail(1), staleTime: 0 })
  await readHelen()
  const shown = [
    ['patientFiles', 'list', { patientId: 1, page: 1 }],
    ['visits', 'list', { filter: { patientId: 1 }, page: 1 }],
  ]
  const closePage = shown.map((queryKey) => {
    queryClient.setQueryData(queryKey, ['of Helen'])
    // Another answer does not come before the page has closed.
    const queryFn = ({ signal }: { signal: AbortSignal }) =>
      new Promise((_, refuse) => signal.addEventListener('abort', refuse))
    return new QueryObserver(queryClient, { queryKey, queryFn }).subscribe(() => {})
  })

  isOpen = false
  await expect(readHelen()).rejects.toThrow('403')
  for (const close of closePage) close()
  expect(shown.map((queryKey) => queryClient.getQueryData(queryKey))).toEqual([undefined, undefined])
})
