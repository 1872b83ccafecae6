import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { queryClient } from '@/config/queries/query-client'
import { visitQueries, type VisitStatus } from '@/services/visits'
import { visitDetail } from '../live-visit/visit-fixture'
import { beginRecording } from './begin-recording'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2031-05-03T14:20:40.000Z'), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

type UpdateVisit = Parameters<typeof beginRecording>[0]['updateVisit']

const planned = { startDate: '2031-05-04T09:30:00.000Z', endDate: '2031-05-04T10:20:00.000Z' }

/** What the backend is told of the session's time. */
async function timeSentFor(id: number, status: VisitStatus) {
  queryClient.setQueryData(visitQueries.detail(id).queryKey, visitDetail({ id, status, ...planned }))
  const updateVisit = vi.fn<UpdateVisit>(() => Promise.reject(new Error('refused')))
  await expect(beginRecording({ visitId: id, updateVisit })).rejects.toThrow('refused')
  return updateVisit.mock.lastCall?.[0]
}

test('only the first start moves a planned session, with its length, to now', async () => {
  const now = { startDate: '2031-05-03T14:20:00.000Z', endDate: '2031-05-03T15:10:00.000Z' }
  expect(await timeSentFor(1, 'pending')).toMatchObject(now)
  expect(await timeSentFor(2, 'paused')).not.toHaveProperty('startDate')
  expect(await timeSentFor(3, 'completed')).not.toHaveProperty('startDate')
})
