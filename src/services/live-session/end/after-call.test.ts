import { beforeEach, expect, test, vi } from 'vitest'
import { dismissInAppNotification, useInAppNotificationStore } from '@/services/notifications'
import type { VisitType } from '@/services/visits'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import {
  followCall,
  hearOfCall,
  hearOfOtherCall,
  isSessionWaiting,
  keepRecordingAfterCall,
} from './after-call'
import type { CallNews } from './recorded-call'

const listeners = new Set<{ hear(level: unknown): void }>()
const somebodySpeaks = () => listeners.forEach((listener) => listener.hear(0.8))
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000)

/** Of the session's end, and of the card that asks about it. */
let news: string[] = []
let since = 0
const tell = (what: string) => news.push(`${(Date.now() - since) / 1_000} s: ${what}`)

/** Of a session that records the call's tab. */
const hear = (what: CallNews) => hearOfCall(what, { endsSession: true })

function record(visitType: VisitType = 'telehealth') {
  const live = getLiveVisitState()
  live.resetVisit()
  live.hydrateFromVisit(visitDetail({ visitType }))
  live.startVisit()
  live.setTranscriptionStatus('running')
  live.applyTurn({ kind: 'final', speaker: 'speaker-1', text: 'Good morning.', timestamp: 1 })
  hear('call goes on')
  since = Date.now()
  news = []
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('location', { href: 'https://app.example/visits/12/session' })
  useInAppNotificationStore.setState({ notifications: [] })
  const end = followCall(
    () => {
      tell('ended')
      getLiveVisitState().endVisit()
    },
    {
      on(_, hear) {
        const listener = { hear }
        listeners.add(listener)
        return () => listeners.delete(listener)
      },
    },
  )
  const unsubscribe = useInAppNotificationStore.subscribe(({ notifications: [card] }, before) => {
    if (card === before.notifications[0]) return
    const doubt = card?.kind === 'browser-extension-call' && card.doubt
    tell(card ? (doubt ? `${doubt}?` : 'over') : 'no question')
  })
  return () => {
    unsubscribe()
    end()
    getLiveVisitState().resetVisit()
    vi.unstubAllGlobals()
    vi.useRealTimers()
  }
})

test.each<[string, () => unknown, ...string[]]>([
  ['nobody answers', () => {}, '0 s: over', '30 s: no question', '30 s: ended'],
  [
    'the card is cleared away',
    () => dismissInAppNotification('browser-extension-call-ended'),
    '0 s: over',
    '0 s: no question',
    '30 s: ended',
  ],
  [
    'the connection, which broke with the call, is mended',
    () => {
      useLiveVisitStore.setState({ transcriptionStatus: 'reconnecting' })
      setTimeout(() => useLiveVisitStore.setState({ transcriptionStatus: 'running' }), 40_000)
    },
    '0 s: over',
    '60 s: no question',
    '60 s: ended',
  ],
  [
    'the clinician still speaks',
    async () => {
      await pass(20)
      somebodySpeaks()
    },
    '0 s: over',
    '50 s: no question',
    '50 s: ended',
  ],
  ['another call starts', () => hear('another call'), '0 s: over', '0 s: no question', '0 s: ended'],
  ['the same call starts', () => hear('call goes on'), '0 s: over', '0 s: no question'],
  [
    '"Keep recording" is chosen, and its end told again',
    () => {
      keepRecordingAfterCall()
      hear('call over')
    },
    '0 s: over',
    '0 s: no question',
  ],
  [
    '"Keep recording" is chosen, and another call starts',
    () => {
      keepRecordingAfterCall()
      hear('another call')
    },
    '0 s: over',
    '0 s: no question',
    '0 s: over',
    '30 s: no question',
    '30 s: ended',
  ],
])('after its call, when %s, a session ends by itself, or goes on', async (_, act, ...expected) => {
  record()
  hear('call over')
  await act()
  await pass(70)
  expect(news).toEqual(expected)
})

test('in a call that is only silent a card asks after 90 seconds, and the session ends after five minutes', async () => {
  record()
  await pass(80)
  somebodySpeaks()
  await pass(299)
  expect(news).toEqual(['170 s: is-it-over?'])
  await pass(1)
  expect(news).toEqual(['170 s: is-it-over?', '380 s: no question', '380 s: ended'])
})

test('whoever speaks after an unanswered question may be the next patient, and "Keep recording" answers both', async () => {
  record()
  await pass(200)
  somebodySpeaks()
  await pass(60)
  somebodySpeaks()
  keepRecordingAfterCall()
  await pass(200)
  keepRecordingAfterCall()
  await pass(1_000)
  somebodySpeaks()
  await pass(100)
  expect(news).toEqual([
    '90 s: is-it-over?',
    '200 s: who-speaks?',
    '260 s: no question',
    '350 s: is-it-over?',
    '460 s: no question',
    '1550 s: is-it-over?',
  ])
})

test('a question who speaks stands until it is answered, or nobody is heard again', async () => {
  record()
  await pass(100)
  somebodySpeaks()
  await pass(299)
  expect(news).toEqual(['90 s: is-it-over?', '100 s: who-speaks?', '190 s: is-it-over?'])
  await pass(1)
  expect(news.slice(3)).toEqual(['400 s: no question', '400 s: ended'])
})

test('in a pause a session is asked about nothing, and one in which nobody came ends, too', async () => {
  record()
  getLiveVisitState().setTranscriptionStatus('paused')
  await pass(600)
  expect(news).toEqual([])
  record()
  useLiveVisitStore.setState({ transcript: [] })
  await pass(300)
  expect(news).toEqual(['90 s: is-it-over?', '300 s: no question', '300 s: ended'])
})

test.each([
  ['is-it-over?', () => pass(100)],
  ['who-speaks?', () => pass(100).then(somebodySpeaks)],
])('a pause answers the question "%s", and stays whatever call comes next', async (question, ask) => {
  record()
  await ask()
  expect(news.at(-1)).toContain(question)
  getLiveVisitState().markPausedOnPurpose()
  getLiveVisitState().setTranscriptionStatus('paused')
  hearOfOtherCall(null)
  await pass(600)
  expect(news.at(-1)).toBe('100 s: no question')
  expect(isSessionWaiting()).toBe(false)
})

test('while the clinician is in another call, the session waits for five minutes, or gives way to the next one', async () => {
  record()
  hear('another call')
  await pass(299)
  expect(news).toEqual([])
  await pass(1)
  expect(news).toEqual(['300 s: ended'])
  record()
  hear('another call')
  hear('another session')
  expect(news).toEqual(['0 s: ended'])
})

test.each(['in_person', 'dictation'] as const)('no call ends a session of type %s', async (visitType) => {
  record(visitType)
  hear('call over')
  hear('another call')
  await pass(400)
  expect(news).toEqual([])
})
