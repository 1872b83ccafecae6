import { beforeEach, expect, test, vi } from 'vitest'
import { dismissInAppNotification, useInAppNotificationStore } from '@/services/notifications'
import type { VisitType } from '@/services/visits'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import {
  askAfterCall,
  askOnceAfterCall,
  askOrEndForAnotherCall,
  callGoesOn,
  keepRecordingAfterCall,
} from './after-call'

const isAsked = () => useInAppNotificationStore.getState().notifications.length > 0

function record(visitType: VisitType) {
  const live = getLiveVisitState()
  live.resetVisit()
  live.hydrateFromVisit(visitDetail({ visitType }))
  live.startVisit()
}

beforeEach(() => {
  useInAppNotificationStore.setState({ notifications: [] })
  vi.useFakeTimers()
  return () => {
    keepRecordingAfterCall()
    getLiveVisitState().resetVisit()
    vi.useRealTimers()
  }
})

test.each([
  { afterwards: 'nobody answers', act: () => {}, endsAfter: 30_000 },
  {
    afterwards: 'the card is cleared away',
    act: () => dismissInAppNotification('browser-extension-call-ended'),
    endsAfter: 30_000,
  },
  {
    afterwards: 'the connection, which broke with the call, is mended',
    act: () => {
      useLiveVisitStore.setState({ transcriptionStatus: 'reconnecting' })
      setTimeout(() => useLiveVisitStore.setState({ transcriptionStatus: 'running' }), 40_000)
    },
    endsAfter: 60_000,
  },
  { afterwards: 'another call starts', act: () => askOrEndForAnotherCall('zoom', null), endsAfter: 0 },
  { afterwards: 'the same call starts, or "Keep recording" is chosen', act: keepRecordingAfterCall },
  { afterwards: 'the session is ended', act: () => getLiveVisitState().endVisit() },
  { afterwards: 'it is not certain that it is over', isInDoubt: true, act: () => {}, staysAsked: true },
  {
    afterwards: 'it is not certain until another one starts',
    isInDoubt: true,
    act: () => askOrEndForAnotherCall('zoom', null),
    endsAfter: 0,
  },
])(
  'after its call, when $afterwards, a session ends by itself after $endsAfter ms',
  async ({ act, endsAfter, isInDoubt = false, staysAsked = false }) => {
    record('telehealth')
    const calledAt = Date.now()
    const ends: number[] = []
    const endVisit = () => {
      ends.push(Date.now() - calledAt)
      getLiveVisitState().endVisit()
      return Promise.resolve()
    }
    askAfterCall('zoom', endVisit, { isInDoubt })
    expect(isAsked()).toBe(true)
    act()
    await vi.advanceTimersByTimeAsync(60_000)
    expect(ends).toEqual(endsAfter === undefined ? [] : [endsAfter])
    expect(isAsked()).toBe(staysAsked)
  },
)

test.each([
  { call: 'its tab was closed', isOnlySilent: false, asked: true, endsAfter: 20_000 },
  {
    call: 'its tab is silent, for the patient may be muted',
    isOnlySilent: true,
    asked: false,
    endsAfter: 50_000,
  },
])('a session goes on while somebody speaks although $call', async ({ isOnlySilent, asked, endsAfter }) => {
  record('telehealth')
  const endVisit = vi.fn(() => Promise.resolve())
  const listeners = new Set<{ hear(level: unknown): void }>()
  askAfterCall(
    'microsoft-teams',
    endVisit,
    { isOnlySilent },
    {
      on(_, hear) {
        const listener = { hear }
        listeners.add(listener)
        return () => listeners.delete(listener)
      },
    },
  )
  for (let second = 0; second < 120; second += 10) {
    for (const listener of listeners) listener.hear(0.8)
    await vi.advanceTimersByTimeAsync(10_000)
  }
  expect([isAsked(), endVisit.mock.calls.length]).toEqual([asked, 0])
  await vi.advanceTimersByTimeAsync(endsAfter - 1)
  expect([isAsked(), endVisit.mock.calls.length]).toEqual([true, 0])
  await vi.advanceTimersByTimeAsync(1)
  expect(endVisit).toHaveBeenCalledOnce()
})

test('"Keep recording" holds until another call begins, which asks again', async () => {
  record('telehealth')
  const endVisit = vi.fn(() => Promise.resolve())
  askAfterCall('zoom', endVisit)
  keepRecordingAfterCall()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([isAsked(), endVisit.mock.calls.length]).toEqual([false, 0])
  askOrEndForAnotherCall('zoom', endVisit)
  expect([isAsked(), endVisit.mock.calls.length]).toEqual([true, 0])
  await vi.advanceTimersByTimeAsync(30_000)
  expect(endVisit).toHaveBeenCalledOnce()
})

test('an end that is told again asks again only when it has become certain, or the call went on meanwhile', () => {
  record('telehealth')
  const isAskedAfter = (doubts?: { isInDoubt: boolean }) => {
    askOnceAfterCall('webex', null, doubts)
    const answer = isAsked()
    keepRecordingAfterCall()
    return answer
  }
  const inDoubt = { isInDoubt: true }
  expect([inDoubt, inDoubt, undefined, undefined, inDoubt].map(isAskedAfter)).toEqual([
    true,
    false,
    true,
    false,
    false,
  ])
  callGoesOn()
  expect(isAskedAfter()).toBe(true)
})

test.each(['in_person', 'dictation'] as const)('no call ends a session of type %s', async (visitType) => {
  record(visitType)
  const endVisit = vi.fn(() => Promise.resolve())
  askAfterCall('zoom', endVisit)
  askOrEndForAnotherCall('zoom', endVisit)
  await vi.advanceTimersByTimeAsync(60_000)
  expect([isAsked(), endVisit.mock.calls.length]).toEqual([false, 0])
})
