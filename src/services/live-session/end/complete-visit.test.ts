import { AxiosError, AxiosHeaders } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ZodError } from 'zod'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { fakeBackend } from '@/config/testing/fake-backend'
import { ONLY_TAB } from '@/config/testing/only-tab'
import type { VisitUpdateRequest } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { completeVisit, VisitSwitchedDuringCompletionError } from './complete-visit'

/** What the backend holds. */
const stored = visitDetail({ personalNotes: 'Edited since' })

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  vi.stubGlobal('navigator', { locks: ONLY_TAB })
  fakeBackend(() => ({ data: toSnakeCaseKeys(stored) }))
  const live = getLiveVisitState()
  live.resetVisit()
  live.hydrateFromVisit(stored)
  live.startVisit()
  live.setTranscriptionStatus('running')
  vi.setSystemTime(90_500)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const turn = { speaker: 'speaker-1', timestamp: 90 } as const

/** An engine that needs 5 seconds for its last audio, in which things still happen. */
const engineThatStops = (meanwhile = () => {}) => ({
  pause: () => {},
  resume: () => {},
  owedAudio: () => [],
  stop: ({ dropBacklog = false } = {}) => {
    if (dropBacklog) return Promise.resolve()
    getLiveVisitState().setTranscriptionStatus('paused')
    vi.setSystemTime(95_500)
    meanwhile()
    return Promise.resolve()
  },
})

function backend(refusal?: Error) {
  const updates: VisitUpdateRequest[] = []
  const updateVisit = (update: VisitUpdateRequest) => {
    updates.push(update)
    return refusal ? Promise.reject(refusal) : Promise.resolve(visitDetail({ status: 'completed' }))
  }
  return { updates, updateVisit }
}

const alreadyCompleted = new AxiosError('Refused', undefined, undefined, undefined, {
  status: 409,
  data: { error: { code: 'visit_already_completed', message: null, fields: {} } },
  statusText: '',
  headers: {},
  config: { headers: new AxiosHeaders() },
})

test('the end brings everything up to the last word, and no more time than was recorded', async () => {
  const { updates, updateVisit } = backend()
  const engine = engineThatStops(() => {
    const live = getLiveVisitState()
    live.applyTurn({ ...turn, kind: 'final', text: 'Take care.' })
    live.applyTurn({ ...turn, kind: 'partial', text: 'See you' })
  })
  await completeVisit({ visitId: 12, updateVisit }, engine)
  expect(updates).toEqual([
    {
      id: 12,
      status: 'completed',
      stopReason: 'user',
      duration: 90,
      transcription: [
        { speaker: 'speaker-1', text: 'Take care.', timestamp: 90, order: 1 },
        { speaker: 'speaker-1', text: 'See you', timestamp: 95.5, order: 2 },
      ],
    },
  ])
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'completed', completionInProgress: false })
})

test('nobody is heard any more while another window takes its time to save', async () => {
  const otherWindow = { name: 'halvend:save-request/other' }
  const locks = { ...ONLY_TAB, query: () => Promise.resolve({ held: [otherWindow] }) }
  vi.stubGlobal('navigator', { locks })
  const engine = { ...engineThatStops(), pause: vi.fn(), stop: vi.fn(() => Promise.resolve()) }
  const end = completeVisit({ visitId: 12, updateVisit: backend().updateVisit }, engine)
  await vi.advanceTimersByTimeAsync(4_000)
  expect([engine.pause, engine.stop].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  await vi.advanceTimersByTimeAsync(1_000)
  await end
})

test('words that were still being spoken at a pause come with the end', async () => {
  const { updates, updateVisit } = backend()
  const live = getLiveVisitState()
  live.applyTurn({ ...turn, kind: 'partial', text: 'See you' })
  live.setTranscriptionStatus('paused')
  fakeBackend(() => ({ data: toSnakeCaseKeys({ ...stored, duration: 90 }) }))
  await completeVisit({ visitId: 12, updateVisit }, engineThatStops())
  expect(updates).toMatchObject([{ transcription: [{ text: 'See you' }] }])
})

test('the end adds to what another window has saved of the session', async () => {
  const { updates, updateVisit } = backend()
  const line = { speaker: 'speaker-1', text: 'Said elsewhere.', timestamp: 80 } as const
  const engine = engineThatStops(() =>
    getLiveVisitState().applyTurn({ ...turn, kind: 'final', text: 'Take care.' }),
  )
  fakeBackend(() => ({ data: toSnakeCaseKeys({ ...stored, transcription: [line], duration: 120 }) }))
  await completeVisit({ visitId: 12, updateVisit }, engine)
  const [{ transcription = [], duration } = {}] = updates
  expect(transcription.map(({ text }) => text)).toEqual(['Said elsewhere.', 'Take care.'])
  expect(duration).toBe(120)
})

test('a visit that could not be ended is paused, not "recording"', async () => {
  const { updateVisit } = backend(new Error('Server down'))
  await expect(completeVisit({ visitId: 12, updateVisit }, engineThatStops())).rejects.toThrow('Server down')
  expect(getLiveVisitState()).toMatchObject({
    visitStatus: 'paused',
    duration: 90,
    completionInProgress: false,
  })
})

test.each([
  ['that was completed elsewhere meanwhile', alreadyCompleted],
  ['whose answer cannot be read', new ZodError([])],
])('a visit %s is ended', async (_, refusal) => {
  const { updateVisit } = backend(refusal)
  await completeVisit({ visitId: 12, updateVisit }, engineThatStops())
  expect(getLiveVisitState().visitStatus).toBe('completed')
})

test.each([
  { stored: 'completed', isEnded: true },
  { stored: 'paused', isEnded: false },
] as const)(
  'an end without an answer is looked for: the visit is stored as $stored',
  async ({ stored: status, isEnded }) => {
    const { updates, updateVisit } = backend(new AxiosError('Network Error'))
    fakeBackend(() => ({
      data: toSnakeCaseKeys({ ...stored, status: updates.length > 0 ? status : 'in_progress' }),
    }))
    const end = completeVisit({ visitId: 12, updateVisit }, engineThatStops())
    expect(
      await end.then(
        () => true,
        () => false,
      ),
    ).toBe(isEnded)
    expect(getLiveVisitState()).toMatchObject({ visitStatus: status, completionInProgress: false })
  },
)

function recordNext() {
  const live = getLiveVisitState()
  live.resetVisit()
  live.hydrateFromVisit(visitDetail({ id: 13 }))
  live.startVisit()
  live.setTranscriptionStatus('running')
}

test.each([
  ['the last words come', recordNext, () => {}],
  ['it reads what is stored', () => {}, recordNext],
])(
  'an end that is overtaken while %s sends nothing, and leaves the next session as it is',
  async (_, stops, reads) => {
    const { updates, updateVisit } = backend()
    let hasStopped = false
    const engine = engineThatStops(() => {
      hasStopped = true
      stops()
    })
    fakeBackend(() => {
      if (hasStopped) reads()
      return { data: toSnakeCaseKeys(stored) }
    })
    const end = completeVisit({ visitId: 12, updateVisit }, engine)
    await expect(end).rejects.toThrow(VisitSwitchedDuringCompletionError)
    expect(updates).toEqual([])
    expect(getLiveVisitState()).toMatchObject({ visitId: 13, visitStatus: 'in_progress' })
  },
)

test('an end that is called off while the last words are still waited for sends nothing, and the recording goes on', async () => {
  const { updates, updateVisit } = backend()
  const calledOff = new AbortController()
  const engine = {
    stop: () => {
      setTimeout(() => calledOff.abort(), 12_000)
      return new Promise<void>(() => {})
    },
    pause: () => {},
    resume: vi.fn(),
    owedAudio: () => [],
  }
  const end = completeVisit({ visitId: 12, updateVisit, signal: calledOff.signal }, engine)
  await Promise.all([expect(end).rejects.toThrow(), vi.advanceTimersByTimeAsync(12_000)])
  expect([updates, engine.resume.mock.calls.length]).toEqual([[], 1])
  expect(getLiveVisitState().completionInProgress).toBe(false)
})
