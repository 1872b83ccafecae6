import { AxiosError } from 'axios'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { ONLY_TAB } from '@/config/testing/only-tab'
import { saveAllTyped } from '@/services/autosave'
import { useInAppNotificationStore } from '@/services/notifications'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { startNotesAutosave } from './notes-autosave'
import { startTranscriptAutosave } from './transcript-autosave'

const browser = { onLine: true, locks: ONLY_TAB }
let ended: AbortController

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('navigator', browser)
  vi.stubGlobal('location', { href: 'https://app.example/visits/12' })
  ended = new AbortController()
  record(12)
})
afterEach(() => {
  ended.abort()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function record(id: number) {
  const live = getLiveVisitState()
  live.resetVisit()
  live.hydrateFromVisit(visitDetail({ id }))
  live.startVisit()
  live.setTranscriptionStatus('running')
}

const say = (text: string) =>
  getLiveVisitState().applyTurn({ kind: 'final', speaker: 'speaker-1', text, timestamp: 1 })
const type = (text: string) => getLiveVisitState().setPersonalNotes(text, 'app')

const saved = { data: toSnakeCaseKeys(visitDetail()) }
const broken = { status: 500, code: 'server_error' }
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000)

type Answer = ReturnType<Parameters<typeof fakeBackend>[0]>

/** `sent` are the saves; `stored` is what the backend holds of the visit. */
function autosaveTranscript(answer: () => Answer, stored: Answer = saved) {
  const sent: [second: number, lines: number][] = []
  fakeBackend((request) => {
    if (request.on.startsWith('GET')) return stored
    const { transcription = [] } = (request.body ?? {}) as { transcription?: unknown[] }
    sent.push([Date.now() / 1_000, transcription.length])
    return answer()
  })
  const closeVisit = vi.fn<(visitId: number) => void>()
  const stop = vi.fn(() => {
    getLiveVisitState().setTranscriptionStatus('idle')
    return Promise.resolve()
  })
  const engine = { stop }
  startTranscriptAutosave({
    closeVisit,
    endIfClosed: () => Promise.resolve(false),
    engine,
    signal: ended.signal,
  })
  return { sent, closeVisit, engine }
}

test('a save that takes 15 seconds counts, and the next one brings what is newest then', async () => {
  const { sent } = autosaveTranscript(async () => {
    await new Promise((resolve) => setTimeout(resolve, 15_000))
    return saved
  })
  say('One.')
  await pass(12)
  say('Two.')
  await pass(13.5)
  say('Three.')
  await pass(30)
  expect(sent).toEqual([
    [10, 1],
    [25, 2],
    [40, 3],
  ])
  expect(getLiveVisitState().autoSaveStatus).toBe('saved')
})

test('without new words only the duration is saved; a pause is saved at once', async () => {
  const { sent } = autosaveTranscript(() => saved)
  say('One.')
  await pass(35)
  getLiveVisitState().setTranscriptionStatus('paused')
  await pass(300)
  expect(sent.map(([second]) => second)).toEqual([10, 20, 30, 35])
})

test('after three refusals in a row the recording pauses until saving works again', async () => {
  let answer: typeof saved | typeof broken | 'no answer' = 'no answer'
  const { engine } = autosaveTranscript(() => answer)
  say('One.')
  await pass(40)
  answer = broken
  await pass(20)
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'in_progress', saveFailureLocked: false })
  await pass(10)
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'paused', saveFailureLocked: true })
  expect(engine.stop).toHaveBeenCalledOnce()
  expect(useInAppNotificationStore.getState().notifications).toMatchObject([
    { notificationType: 'sessionSaveError' },
  ])
  answer = saved
  await pass(10)
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'paused', saveFailureLocked: false })
})

test('a save whose answer cannot be read has saved: the recording goes on', async () => {
  autosaveTranscript(() => ({ data: { id: 12 } }))
  say('One.')
  await pass(60)
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'in_progress', autoSaveStatus: 'saved' })
})

test('a visit that was completed elsewhere is closed, but not while this page ends it', async () => {
  const { closeVisit } = autosaveTranscript(() => {
    if (Date.now() > 15_000) getLiveVisitState().beginCompletion()
    return { status: 409, code: 'visit_already_completed' }
  })
  await pass(10)
  expect(closeVisit.mock.calls).toEqual([[12]])
  await pass(10)
  expect(closeVisit).toHaveBeenCalledOnce()
})

test('what another device has saved of the visit is taken in before the first save', async () => {
  const interruption = { startedAt: '2031-05-04T09:30:00.000Z', resumedAt: null, reason: 'offline' } as const
  const stored = visitDetail({
    recordingInterruptions: [interruption],
    transcription: [{ speaker: 'speaker-1', text: 'Said elsewhere.', timestamp: 0 }],
  })
  const { sent } = autosaveTranscript(() => saved, { data: toSnakeCaseKeys(stored) })
  say('Said here.')
  await pass(10)
  expect(sent).toEqual([[10, 2]])
  const { transcript, recordingInterruptions } = getLiveVisitState()
  expect(transcript.map(({ text }) => text)).toEqual(['Said elsewhere.', 'Said here.'])
  expect(recordingInterruptions).toEqual([interruption])
})

function autosaveNotes(isDown: () => boolean) {
  const tried: [second: number, visitId: number, text: string][] = []
  startNotesAutosave({
    saveNotes: (visitId, text) => {
      tried.push([Date.now() / 1_000, visitId, text])
      return isDown()
        ? Promise.reject(new AxiosError('Offline'))
        : Promise.resolve({ updatedAt: new Date().toISOString() })
    },
    activeVisitId: () => null,
    signal: ended.signal,
  })
  return tried
}

test('notes are saved 2 seconds after the last key, and a failed save is tried again', async () => {
  const chance = vi.spyOn(Math, 'random').mockReturnValue(0)
  onTestFinished(() => chance.mockRestore())
  let isDown = true
  const tried = autosaveNotes(() => isDown)
  type('T')
  await pass(1.5)
  type('Tired')
  await pass(13)
  expect(tried).toEqual([
    [3.5, 12, 'Tired'],
    [13.5, 12, 'Tired'],
  ])
  expect(getLiveVisitState().autoSaveStatus).toBe('saving')

  isDown = false
  await saveAllTyped()
  expect(tried).toHaveLength(3)
  expect(getLiveVisitState().autoSaveStatus).toBe('saved')
  await pass(60)
  expect(tried).toHaveLength(3)
})

test('notes that another device has written stand beside those that are typed here', async () => {
  const tried = autosaveNotes(() => false)
  const stored = { personalNotes: 'Allergic to penicillin.', updatedAt: '2032-01-01T00:00:00Z' }
  fakeBackend(() => ({ data: toSnakeCaseKeys(visitDetail({ id: 12, status: 'in_progress', ...stored })) }))
  type('Tired.')
  await pass(3)
  expect(tried).toEqual([[2, 12, 'Tired.\nAllergic to penicillin.']])
  expect(getLiveVisitState().personalNotes).toBe('Tired.\nAllergic to penicillin.')
})

test('the last notes of a visit are saved at once when another one takes its place', async () => {
  const tried = autosaveNotes(() => false)
  type('For the first visit')
  await pass(1)
  record(13)
  await pass(0)
  type('For the second')
  await pass(5)
  expect(tried).toEqual([
    [1, 12, 'For the first visit'],
    [3, 13, 'For the second'],
  ])
})
