import { QueryClientProvider } from '@tanstack/react-query'
import {
  createMemoryHistory,
  createRootRoute,
  createRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { useCreateVisitAndUpload } from '@/services/audio-upload'
import { transcriptionEngine } from '@/services/transcription'
import { mayLeavePage, registerUnfinishedWork, useLeaveQuestion } from '@/services/unfinished-work'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { isSessionStartPending } from './session-start-pending'
import { useSessionStarts } from './session-starts'
import { useStartInstantSession } from './instant-session'

const root = createRootRoute()
const history = createMemoryHistory()
const router = createRouter({
  routeTree: root.addChildren([createRoute({ getParentRoute: () => root, path: '$' })]),
  history,
})
const inApp = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>
      <RouterContextProvider router={router}>{children}</RouterContextProvider>
    </QueryClientProvider>
  ),
}
const question = () => useLeaveQuestion.getState().question
const meeting = {
  id: 'a1',
  name: 'Ana Ruiz',
  startDate: new Date().toISOString(),
  duration: 30,
  meetUrl: 'https://meet.example/a1',
  attendeeCount: 2,
  externalCalendarId: 'mine',
  externalEventId: 'a1',
}

test('a half written text is asked about before a session starts, and keeps none that was started elsewhere', async () => {
  const visit = toSnakeCaseKeys(visitDetail({ status: 'in_progress' }))
  const requests = fakeBackend(({ on }) => ({ data: on === 'GET visits/active' ? null : visit }))
  const sent = () => requests.filter(({ on }) => !on.startsWith('GET')).map(({ on }) => on)
  const openMeeting = vi.spyOn(window, 'open').mockReturnValue(null)
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockResolvedValue(new MediaStream())
  vi.spyOn(transcriptionEngine, 'start').mockReturnValue()
  await router.navigate({ to: '/patients' })
  history.subscribe(() => void router.load())
  history.block({ blockerFn: async () => !(await mayLeavePage()) })
  registerUnfinishedWork({ kind: 'text', isUnfinished: () => true, isLostBy: () => true })

  const { result } = await renderHook(
    () => ({ ...useSessionStarts(), startElsewhere: useStartInstantSession() }),
    inApp,
  )
  const joinAndStart = () => result.current.startSession({ event: meeting, joinsMeeting: true })
  const stayed = joinAndStart()
  await vi.waitFor(() => expect(question()).not.toBeNull())
  question()?.answer(false)
  await stayed
  expect([sent(), openMeeting.mock.calls.length]).toEqual([[], 0])

  // The widget asks: nobody is at the page, where the question waits beside the session.
  expect(await result.current.startElsewhere()).toMatchObject({ id: 12 })
  expect([sent(), isSessionStartPending()]).toEqual([['POST visits', 'PUT visits/12'], false])
  await vi.waitFor(() => expect(question()).not.toBeNull())
  question()?.answer(false)
  getLiveVisitState().resetVisit()

  const left = joinAndStart()
  await vi.waitFor(() => expect(question()).not.toBeNull())
  question()?.answer(true)
  await left
  expect(openMeeting).toHaveBeenCalledOnce()
  await vi.waitFor(() => expect(router.state.location.pathname).toBe('/visits/12/session'))
  expect(question()).toBeNull()
})

test('an upload has begun for its dialog, though a half written text holds back its page', async () => {
  queryClient.clear()
  const visit = toSnakeCaseKeys(visitDetail({ status: 'pending' }))
  const part = { id: 1, number: 1, status: 'uploading', created_at: '2026-01-15T09:00:00Z' }
  const storage = { ...part, upload_url: 'https://storage.example/12' }
  const requests = fakeBackend(({ on }) => ({ data: on.endsWith('audio/file') ? storage : visit }))
  const letGo = history.block({ blockerFn: () => true })
  const { result } = await renderHook(useCreateVisitAndUpload, inApp)
  await result.current({
    date: '2026-01-15',
    time: '09:00',
    patientId: null,
    participantMode: 'individual',
    recordingKind: 'conversation',
    file: new File(['said'], 'Morning.wav'),
    durationSeconds: 60,
    extension: 'wav',
  })
  expect(requests.map(({ on }) => on).slice(0, 2)).toEqual(['POST visits', 'POST visits/12/audio/file'])
  letGo()
})
