import { afterEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { listedVisit, storedVisit } from '@/services/visits/visit-fixtures'
import { useNotRecordingDetector } from './not-recording-detector'
import { clearTabSignals, useTabSignalStore } from './tab-signals'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  clearTabSignals()
  queryClient.clear()
})

test('a hidden tab says "Not recording" only as long as no other tab or device records', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] })
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  const start_at = new Date().toISOString()
  const visit = listedVisit({ status: 'pending', start_date: start_at })
  const appointments = [{ source: 'visit', id: 'visit-12', title: null, start_at, end_at: null, visit }]
  let active: object | null = null
  fakeBackend(({ on }) => {
    return { data: on === 'GET visits/active' ? active : { appointments, calendar_unreachable: false } }
  })
  const signals = () => [...useTabSignalStore.getState().signals]
  const look = () => vi.advanceTimersByTimeAsync(15_000)

  await renderHook(useNotRecordingDetector, inApp)
  await vi.waitFor(async () => {
    await look()
    expect(signals()).toEqual(['notRecording'])
  })
  active = storedVisit({ status: 'in_progress' })
  await look()
  await vi.waitFor(() => expect(signals()).toEqual([]))
})
