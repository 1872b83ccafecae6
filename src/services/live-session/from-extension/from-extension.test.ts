import { expect, test } from 'vitest'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { INITIAL_LIVE_VISIT_STATE, type LiveVisit } from '../live-visit/records'
import { visitDetail } from '../live-visit/visit-fixture'
import { startInBackground, type BackgroundStart } from './background-start'
import { toExtensionSession } from './session-state'
import { readExtensionStartLink } from './start-links'
import { waitUntilRecording } from './wait-until-recording'

const recording: LiveVisit = {
  ...INITIAL_LIVE_VISIT_STATE,
  visitId: 7,
  visitStatus: 'in_progress',
  duration: 60,
  recordingStartedAt: 100_000,
}
const standing = { ...recording, recordingStartedAt: null, visitStatus: 'paused' } as const
const offline = { startedAt: '2026-12-30T10:00:00Z', resumedAt: null, reason: 'offline' } as const

test.each([
  { visit: 'recording', live: recording, shown: { recordingStartedAt: 40_000 } },
  { visit: 'paused', live: standing, shown: { paused: true } },
  {
    visit: 'cut off',
    live: { ...standing, sessionInterrupted: true, recordingInterruptions: [offline] },
    shown: { interrupted: true, interruptionCause: 'network' },
  },
  {
    visit: 'locked by failed saves',
    live: { ...standing, saveFailureLocked: true },
    shown: { paused: true },
  },
  {
    visit: 'being ended',
    live: { ...standing, completionInProgress: true },
    shown: { live: false, paused: true },
  },
])('the extension hears of a visit that is $visit', ({ live, shown }) => {
  expect(toExtensionSession(live, false)).toEqual({
    live: true,
    recordingStartedAt: null,
    recordedSeconds: 60,
    paused: false,
    interrupted: false,
    interruptedByMicrophone: false,
    interruptionCause: null,
    ...shown,
  })
})

type Answers = Partial<
  Record<'isSessionOpenElsewhere' | 'isMicrophoneAllowed' | 'canCapture' | 'mayRecord', boolean>
> & {
  capture?: 'audio-blocked'
  start?: null | 'refused'
  wait?: 'not-recording'
}

/** A start whose steps answer as told, with the steps that it took. */
async function start(answers: Answers) {
  const taken: string[] = []
  const take = <Answer>(step: string, answer: Answer) => {
    taken.push(step)
    return Promise.resolve(answer)
  }
  const steps: BackgroundStart = {
    isSessionOpenElsewhere: () => take('open elsewhere?', answers.isSessionOpenElsewhere ?? false),
    isMicrophoneAllowed: () => take('microphone?', answers.isMicrophoneAllowed ?? true),
    call: {
      canCapture: () => Promise.resolve(answers.canCapture ?? true),
      capture: () => take('capture', answers.capture ?? null),
      release: () => taken.push('release'),
    },
    start: async () => {
      const { start: visitId = 7 } = answers
      if (visitId === 'refused') throw new Error('The backend refused')
      return take('start', visitId)
    },
    mayRecord: () => Promise.resolve(answers.mayRecord ?? true),
    waitUntilRecording: () => take('wait', answers.wait ?? null),
    discard: async (visitId) => void taken.push(`discard ${visitId}`),
  }
  const outcome = await startInBackground(steps)
  return [...taken, outcome.status === 'failed' ? outcome.reason : outcome.status].join(', ')
}

test.each([
  [{}, 'open elsewhere?, microphone?, capture, start, wait, started'],
  [{ isSessionOpenElsewhere: true, canCapture: false }, 'open elsewhere?, session-elsewhere'],
  [{ canCapture: false, isMicrophoneAllowed: false }, 'open elsewhere?, no-tab-capture'],
  [{ isMicrophoneAllowed: false }, 'open elsewhere?, microphone?, mic-not-allowed'],
  [{ capture: 'audio-blocked' }, 'open elsewhere?, microphone?, capture, audio-blocked'],
  [{ start: null }, 'open elsewhere?, microphone?, capture, start, release, start-failed'],
  [{ start: 'refused' }, 'open elsewhere?, microphone?, capture, release, start-failed'],
  [{ start: 'refused', mayRecord: false }, 'open elsewhere?, microphone?, capture, release, may-not-record'],
  [{ wait: 'not-recording' }, 'open elsewhere?, microphone?, capture, start, wait, discard 7, not-recording'],
] satisfies [Answers, string][])('a start in the background that meets %o', async (answers, course) => {
  expect(await start(answers)).toBe(course)
})

test.each([
  { course: 'ended', act: () => getLiveVisitState().beginCompletion(), failure: null },
  { course: 'paused', act: () => getLiveVisitState().setTranscriptionStatus('paused'), failure: null },
  {
    course: 'without a microphone',
    act: () => {
      getLiveVisitState().markInterrupted('mic_lost')
      getLiveVisitState().setTranscriptionStatus('error')
    },
    failure: 'not-recording',
  },
])('a session that is $course before anybody is heard fails with $failure', async ({ act, failure }) => {
  const live = getLiveVisitState()
  live.resetVisit()
  live.hydrateFromVisit(visitDetail())
  live.startVisit()
  live.setTranscriptionStatus('connecting')
  const outcome = waitUntilRecording()
  act()
  expect(await outcome).toBe(failure)
  live.resetVisit()
})

test.each([
  ['?extension=installed', { kind: 'installed' }],
  ['?halvendExtension=start-session', { kind: 'call', platform: null }],
  ['?halvendExtension=start-session&platform=zoom', { kind: 'call', platform: 'zoom' }],
  ['?halvendExtension=start-session&platform=telephone', null],
  [
    '?halvendExtension=instant-session&visitType=dictation',
    { kind: 'instant-session', visitType: 'dictation' },
  ],
  ['?halvendExtension=instant-session', null],
  ['?patient=7', null],
])('the address %s asks for %o', (search, link) => {
  expect(readExtensionStartLink(search)).toEqual(link)
})
