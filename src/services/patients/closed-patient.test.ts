import { beforeEach, expect, test } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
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
