import * as sentry from '@sentry/react'
import { focusManager, onlineManager, QueryObserver } from '@tanstack/react-query'
import { AxiosError, type AxiosAdapter } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { apiClient } from '../backend/api'
import { errorReporting } from '../monitoring'
import { fakeBackend } from '../testing/fake-backend'
import { tellTabOpened } from '@/utils/windows/opened-tab'
import { pause } from '@/utils/waiting'
import { queryClient } from './query-client'
import { newestOf, readNow } from './read-now'

const reports: string[] = []

errorReporting.provide({ ...sentry, startSpan: (_name, _op, work) => work() })
sentry.init({
  dsn: 'https://key@reports.invalid/1',
  defaultIntegrations: false,
  beforeSend: (event) => {
    reports.push(String(event.tags?.http_status))
    return null
  },
})

beforeEach(() => {
  vi.useFakeTimers()
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  queryClient.clear()
  reports.length = 0
})

const failing = (status: number, body?: unknown): AxiosAdapter =>
  vi.fn((config) => {
    const response = { status, statusText: '', headers: {}, data: body, config }
    return Promise.reject(new AxiosError('Refused', undefined, config, null, status ? response : undefined))
  })

async function requestsOfQuery(adapter: AxiosAdapter) {
  const query = queryClient.fetchQuery({
    queryKey: ['test', adapter],
    queryFn: () => apiClient.get('visits', { adapter }),
  })
  const settled = Promise.allSettled([query])
  await vi.runAllTimersAsync()
  await settled
  return vi.mocked(adapter).mock.calls.length
}

test.each([
  { answer: 'a fault of the server', status: 500, requests: 5, reported: ['500'] },
  { answer: 'refused data', status: 422, requests: 5, reported: ['422'] },
  { answer: 'no answer at all', status: 0, requests: 5, reported: [] },
  { answer: 'nothing there', status: 404, requests: 1, reported: [] },
  { answer: 'too many requests', status: 429, requests: 1, reported: [] },
])('$answer ($status) for ever: $requests requests, reports $reported', async (rule) => {
  expect(await requestsOfQuery(failing(rule.status))).toBe(rule.requests)
  expect(reports).toEqual(rule.reported)
})

test('offline a query fails at once', async () => {
  onlineManager.setOnline(false)
  const requests = await requestsOfQuery(failing(0))
  onlineManager.setOnline(true)
  expect(requests).toBe(1)
})

test('maintenance is neither tried again nor reported', async () => {
  expect(await requestsOfQuery(failing(503, { error: { code: 'maintenance' } }))).toBe(1)
  expect(reports).toEqual([])
})

test('an answer that does not fit its record is shown to developers and not asked for again', async () => {
  const printed = vi.spyOn(console, 'error').mockReturnValue()
  const queryFn = vi.fn(() => Promise.resolve(z.object({ id: z.number() }).parse({ id: 'seven' })))
  await expect(queryClient.fetchQuery({ queryKey: ['test', 'schema'], queryFn })).rejects.toThrow()
  expect(queryFn).toHaveBeenCalledOnce()
  expect(printed).toHaveBeenCalledWith('[query]', [expect.objectContaining({ path: ['id'] })])
  expect(reports).toEqual([])
})

test('a refused form is reported once, a conflict is not', async () => {
  for (const status of [422, 409]) {
    const mutation = queryClient.getMutationCache().build(queryClient, {
      mutationFn: () => apiClient.post('visits', {}, { adapter: failing(status) }),
    })
    await expect(mutation.execute(undefined)).rejects.toThrow('Refused')
  }
  expect(reports).toEqual(['422'])
})

test.each([
  { refused: 'POST patients/7/files', status: 403, reads: 2 },
  { refused: 'PUT patients/7', status: 404, reads: 2 },
  { refused: 'PUT patients/70', status: 403, reads: 1 },
])('after $refused was answered $status the record on screen was read $reads times', async (rule) => {
  let isOpen = true
  const requests = fakeBackend(({ on }) =>
    isOpen && on === 'GET patients/7' ? { data: 'Helen' } : { status: rule.status, code: 'refused' },
  )
  const record = new QueryObserver(queryClient, {
    queryKey: ['patients', 'detail', 7],
    queryFn: () => apiClient.get<{ data: string }>('patients/7').then(({ data }) => data.data),
    meta: { address: 'patients/7' },
  })
  const close = record.subscribe(() => {})
  await vi.runAllTimersAsync()
  isOpen = false
  const [method, url] = rule.refused.split(' ')
  await expect(apiClient.request({ method, url })).rejects.toThrow('Refused')
  await vi.runAllTimersAsync()
  expect(requests.filter(({ on }) => on === 'GET patients/7')).toHaveLength(rule.reads)
  expect(record.getCurrentResult().data).toBe(rule.reads === 2 ? undefined : 'Helen')
  close()
})

test.each([{ isShown: true }, { isShown: false }])(
  'a first reading older than a change is begun anew (on screen: $isShown)',
  async ({ isShown }) => {
    const sessions = ['Wound check']
    const query = {
      queryKey: ['test', 'sessions'],
      queryFn: async () => {
        const read = [...sessions]
        await new Promise((resolve) => setTimeout(resolve, 1_000))
        return read
      },
    }
    const close = isShown ? new QueryObserver(queryClient, query).subscribe(() => {}) : undefined
    const answer = queryClient.fetchQuery(query)
    await vi.advanceTimersByTimeAsync(500)
    sessions.push('Stitches')
    void queryClient.invalidateQueries({ queryKey: ['test'] })
    await vi.advanceTimersByTimeAsync(1_500)
    expect(await answer).toEqual(['Wound check', 'Stitches'])
    expect(queryClient.getQueryData(query.queryKey)).toEqual(['Wound check', 'Stitches'])
    close?.()
  },
)

const comeBack = () => focusManager.onFocus()
const RECORD = ['patients', 'detail', 7]

test.each([
  { what: 'a record', when: 'its window is looked at', queryKey: RECORD, look: comeBack, isReadAnew: true },
  { what: 'a record', when: 'its tab is chosen', queryKey: RECORD, look: tellTabOpened, isReadAnew: true },
  {
    what: 'a record',
    when: 'its tab is chosen at once',
    queryKey: RECORD,
    look: tellTabOpened,
    after: 8_000,
    isReadAnew: false,
  },
  {
    what: 'an offer',
    when: 'its window is looked at',
    queryKey: ['visits', 'patientSuggestion', 7],
    look: comeBack,
    isReadAnew: false,
  },
])('$what is read anew when $when: $isReadAnew', async ({ queryKey, look, after = 30_000, isReadAnew }) => {
  let dose = 5
  queryClient.mount()
  const shown = new QueryObserver(queryClient, { queryKey, queryFn: () => Promise.resolve(`${dose} mg`) })
  const close = shown.subscribe(() => {})
  await vi.advanceTimersByTimeAsync(after)
  dose = 10
  look()
  await vi.runOnlyPendingTimersAsync()
  expect(shown.getCurrentResult().data).toBe(isReadAnew ? '10 mg' : '5 mg')
  close()
  queryClient.unmount()
})

test('a record that no screen shows is read anew at its next opening once somebody has come back', async () => {
  queryClient.mount()
  let dose = 5
  const query = { queryKey: RECORD, queryFn: () => Promise.resolve(`${dose} mg`) }
  const open = async () => {
    const shown = new QueryObserver(queryClient, query)
    const close = shown.subscribe(() => {})
    await vi.advanceTimersByTimeAsync(100)
    close()
    return shown.getCurrentResult().data
  }
  await open()
  dose = 10
  expect(await open()).toBe('5 mg')
  comeBack()
  await vi.advanceTimersByTimeAsync(0)
  expect(await open()).toBe('10 mg')
  queryClient.unmount()
})

test('whoever has come back before the network sees the new text once it is there, and an outage ends the looking', async () => {
  queryClient.mount()
  let isThere = true
  const requests = fakeBackend(() => (isThere ? { data: '10 mg' } : 'no answer'))
  const queryFn = () => apiClient.get<{ data: string }>('patients/7').then(({ data }) => data.data)
  const shown = new QueryObserver(queryClient, { queryKey: RECORD, queryFn })
  queryClient.setQueryData(RECORD, '5 mg')
  const close = shown.subscribe(() => {})
  isThere = false
  comeBack()
  await vi.advanceTimersByTimeAsync(8_000)
  isThere = true
  await vi.advanceTimersByTimeAsync(15_000)
  expect(shown.getCurrentResult().data).toBe('10 mg')

  isThere = false
  comeBack()
  await vi.advanceTimersByTimeAsync(60_000)
  const asked = requests.length
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(requests).toHaveLength(asked)
  close()
  queryClient.unmount()
})

test('a refusal stays on the screen while somebody who has come back waits for a new answer', async () => {
  queryClient.mount()
  let isOpen = false
  fakeBackend(() => (isOpen ? { data: '10 mg' } : { status: 403, code: 'forbidden' }))
  const queryFn = () => apiClient.get<string>('patients/7').finally(() => pause(500))
  const shown = new QueryObserver(queryClient, { queryKey: RECORD, queryFn })
  const close = shown.subscribe(() => {})
  const stateAfter = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    const { status, fetchStatus } = shown.getCurrentResult()
    return `${status}, ${fetchStatus}`
  }
  expect(await stateAfter(500)).toBe('error, idle')
  isOpen = true
  comeBack()
  expect(await stateAfter(100)).toBe('error, fetching')
  expect(await stateAfter(400)).toBe('success, idle')
  close()
  queryClient.unmount()
})

test('a clock that is set back makes nothing new that was read before', async () => {
  let dose = 5
  const query = { queryKey: RECORD, queryFn: () => Promise.resolve(`${dose} mg`) }
  await readNow(query)
  dose = 10
  vi.setSystemTime(Date.now() - 60_000)
  expect(await readNow(query)).toBe('10 mg')
})

test('what is copied while it is read anew is the new text', async () => {
  const query = { queryKey: RECORD, queryFn: () => pause(500).then(() => '10 mg') }
  queryClient.setQueryData(RECORD, '5 mg')
  expect(await newestOf(query)).toBe('5 mg')
  void readNow(query)
  const copied = newestOf(query)
  await vi.advanceTimersByTimeAsync(500)
  expect(await copied).toBe('10 mg')
})
