import { focusManager } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { ONLY_TAB } from '@/config/testing/only-tab'
import { transcriptionEngine } from '@/services/transcription'
import { visitQueries } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { hearOfOthers, useOtherDevices } from '../saving/other-devices/others'
import { followOtherDevices } from './other-devices'

afterEach(() => {
  hearOfOthers({ type: 'closed' })
  getLiveVisitState().resetVisit()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const patient = (id: number, lastName: string) => ({
  patientId: id,
  patient: { id, firstName: 'Helen', lastName, dateOfBirth: null, isEnabled: true, canOpen: true },
})

test('whoever records sees whose session it is by now: it was moved to another patient elsewhere', async () => {
  const visit = visitDetail({ id: 12, status: 'in_progress', duration: 900, ...patient(1, 'Marsh') })
  queryClient.setQueryData(visitQueries.detail(12).queryKey, visit)
  const live = getLiveVisitState()
  live.hydrateFromVisit(visit)
  live.setTranscriptionStatus('running')
  fakeBackend(() => ({ data: toSnakeCaseKeys({ ...visit, ...patient(2, 'Marsh-Lee') }) }))

  const left = new AbortController()
  followOtherDevices(() => Promise.resolve(), left.signal)
  const shown = () => queryClient.getQueryData(visitQueries.detail(12).queryKey)
  await vi.waitFor(() => expect(shown()).toMatchObject(patient(2, 'Marsh-Lee')))
  await vi.waitFor(() => expect(getLiveVisitState().patientName).toBe('Helen Marsh-Lee'))
  left.abort()
})

test('a device that has just given way brings back what the other one did not know of when it was left', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true, locks: ONLY_TAB })
  vi.stubGlobal('document', { visibilityState: 'hidden' })
  const live = getLiveVisitState()
  let stored: object = visitDetail({ id: 12, status: 'in_progress' })
  live.hydrateFromVisit(visitDetail({ id: 12, status: 'in_progress' }))
  live.setTranscriptionStatus('running')
  vi.spyOn(transcriptionEngine, 'stop').mockImplementation(async () => live.setTranscriptionStatus('idle'))
  live.applyTurn({ kind: 'final', speaker: 'speaker-1', text: 'Take care.', timestamp: 90 })
  fakeBackend(({ body }) => ({ data: toSnakeCaseKeys((stored = { ...stored, ...Object(body) })) }))

  const at = new Date().toISOString()
  const takeover = { startedAt: at, resumedAt: at, reason: 'app_restarted_mid_visit' }
  stored = { ...stored, recordingInterruptions: [takeover] }
  const left = new AbortController()
  followOtherDevices(() => Promise.resolve(), left.signal)
  const line = { transcription: [{ text: 'Take care.' }] }
  await vi.advanceTimersByTimeAsync(1_000)
  expect(stored).toMatchObject(line)
  stored = { ...stored, transcription: [] }
  await vi.advanceTimersByTimeAsync(5_000)
  expect(stored).toMatchObject(line)
  left.abort()
})

test('whoever picks up a phone reads at once that the session is recorded again', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('document', { visibilityState: 'visible' })
  const minuteAgo = new Date(Date.now() - 60_000).toISOString()
  const paused = visitDetail({ id: 14, status: 'in_progress', duration: 300, updatedAt: minuteAgo })
  let stored = paused
  fakeBackend(() => ({ data: toSnakeCaseKeys(stored) }))
  getLiveVisitState().hydrateFromVisit(paused)
  const left = new AbortController()
  followOtherDevices(() => Promise.resolve(), left.signal)
  const others = async () => {
    await vi.advanceTimersByTimeAsync(100)
    return useOtherDevices.getState().others.status
  }
  expect(await others()).toBe('silent')
  stored = { ...paused, duration: 310, updatedAt: new Date().toISOString() }
  focusManager.onFocus()
  expect(await others()).toBe('recording')
  left.abort()
})

test('a session that another device has ended is recorded nowhere any more', () => {
  const live = getLiveVisitState()
  live.hydrateFromVisit(visitDetail({ id: 15 }))
  const left = new AbortController()
  followOtherDevices(() => Promise.resolve(), left.signal)
  hearOfOthers({ type: 'tookOver', visitId: 15 })
  live.endVisit()
  expect(useOtherDevices.getState().others.status).toBe('silent')
  left.abort()
})
