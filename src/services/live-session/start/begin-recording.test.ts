import { AxiosError, AxiosHeaders } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { visitQueries, type VisitStatus } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { beginRecording } from './begin-recording'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2031-05-03T14:20:40.000Z'), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

type UpdateVisit = Parameters<typeof beginRecording>[0]['updateVisit']

const times = { startDate: '2031-05-04T09:30:00.000Z', endDate: '2031-05-04T10:20:00.000Z' }

const refusal = (status: number, error: object) =>
  new AxiosError('Refused', undefined, undefined, undefined, {
    status,
    statusText: '',
    headers: {},
    config: { headers: new AxiosHeaders() },
    data: { error },
  })

/** What the backend is told of the session's time. */
async function timeSentFor(id: number, status: VisitStatus) {
  queryClient.setQueryData(visitQueries.detail(id).queryKey, visitDetail({ id, status, ...times }))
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

const notPlanned = refusal(422, {
  code: 'validation_failed',
  message: null,
  fields: { start_date: ['Only a planned visit can be moved.'] },
})

test.each<{ id: number; refused: Error; status: VisitStatus; starts: boolean }>([
  { id: 4, refused: refusal(409, { code: 'visit_schedule_conflict' }), status: 'pending', starts: true },
  { id: 5, refused: notPlanned, status: 'pending', starts: true },
  { id: 6, refused: notPlanned, status: 'in_progress', starts: false },
])(
  'a session whose new time is refused starts all the same, unless another device has begun it: $status',
  async ({ id, refused, status, starts }) => {
    const planned = visitDetail({ id, status: 'pending', ...times })
    queryClient.setQueryData(visitQueries.detail(id).queryKey, planned)
    fakeBackend(() => ({ data: toSnakeCaseKeys({ ...planned, status }) }))
    const updateVisit = vi
      .fn<UpdateVisit>(() => Promise.reject(new Error('asked again')))
      .mockRejectedValueOnce(refused)
    const begun = beginRecording({ visitId: id, updateVisit })
    await (starts ? expect(begun).rejects.toThrow('asked again') : begun)
    const sent = updateVisit.mock.calls.map(([update]) => 'startDate' in update)
    expect(sent).toEqual(starts ? [true, false] : [true])
    // Its page offers no second start.
    if (!starts) expect(getLiveVisitState()).toMatchObject({ visitId: id, visitStatus: 'paused' })
  },
)
