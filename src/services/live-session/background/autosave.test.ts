import { AxiosError } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { ONLY_TAB } from '@/config/testing/only-tab'
import { saveAllTyped } from '@/services/autosave'
import { useInAppNotificationStore } from '@/services/notifications'
import type { VisitStatus } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { startNotesAutosave } from '../saving/notes-autosave'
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

/** `stored` is the visit as others have left it. What is typed here arrives there while the connection is good. */
function autosaveNotes() {
  const stored = { personalNotes: '', status: 'in_progress' as VisitStatus }
  const line = { isDown: false, takesNothing: false }
  fakeBackend(() =>
    line.isDown ? 'no answer' : { data: toSnakeCaseKeys(visitDetail({ id: 12, ...stored })) },
  )
  const sent: [second: number, visitId: number, text: string][] = []
  startNotesAutosave({
    async saveNotes(visitId, personalNotes) {
      sent.push([Date.now() / 1_000, visitId, personalNotes])
      if (line.isDown || line.takesNothing) throw new AxiosError('Offline')
      Object.assign(stored, { personalNotes })
      return { updatedAt: new Date().toISOString() }
    },
    activeVisitId: () => null,
    signal: ended.signal,
  })
  return { line, sent, stored }
}

test('notes are saved 2 seconds after the last key, and go out once the connection is back', async () => {
  const { line, sent } = autosaveNotes()
  line.isDown = true
  type('T')
  await pass(1.5)
  type('Tired')
  await pass(13)
  expect(sent).toEqual([])
  expect(getLiveVisitState().autoSaveStatus).toBe('saving')

  line.isDown = false
  await saveAllTyped()
  await pass(60)
  expect(sent).toEqual([[14.5, 12, 'Tired']])
  expect(getLiveVisitState().autoSaveStatus).toBe('saved')
})

test('notes that another device has written stand beside those that are typed here', async () => {
  const { sent, stored } = autosaveNotes()
  stored.personalNotes = 'Allergic to penicillin.'
  type('Tired.')
  await pass(3)
  expect(sent).toEqual([[2, 12, 'Tired.\nAllergic to penicillin.']])
  expect(getLiveVisitState().personalNotes).toBe('Tired.\nAllergic to penicillin.')
})

test.each([
  ['while they are typed', 0],
  ['while this device has no connection', 60],
])('notes are added to a session that another device ends %s', async (_, seconds) => {
  const { line, stored } = autosaveNotes()
  line.isDown = seconds > 0
  type('Tired.')
  await pass(1)
  Object.assign(stored, { personalNotes: 'Written there.', status: 'completed' })
  await pass(seconds)
  getLiveVisitState().endVisit()
  line.isDown = false
  await pass(20)
  expect(stored.personalNotes).toBe('Tired.\nWritten there.')
})

test('notes from before the end that arrive a minute after it do not stay', async () => {
  const { line, stored } = autosaveNotes()
  line.takesNothing = true
  type('Tired')
  await pass(3)
  line.takesNothing = false
  type('Tired since May')
  getLiveVisitState().endVisit()
  await pass(60)
  expect(stored.personalNotes).toBe('Tired since May')
  stored.personalNotes = 'Tired'
  await pass(60)
  expect(stored.personalNotes).toBe('Tired since May')
})

test('the last notes of a visit are saved at once when another one takes its place', async () => {
  const { sent } = autosaveNotes()
  type('For the first visit')
  await pass(1)
  record(13)
  await pass(0)
  type('For the second')
  await pass(5)
  expect(sent.map(([second, visitId]) => [second, visitId])).toEqual([
    [1, 12],
    [3, 13],
  ])
})
