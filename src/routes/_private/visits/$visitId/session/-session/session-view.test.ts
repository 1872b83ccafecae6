import { expect, test } from 'vitest'
import { t } from '@/i18n'
import { LIVE_TRANSCRIPTION_STATUS } from '@/services/transcription/records'
import { VISIT_STATUS } from '@/services/visits/records'
import { sessionStatusText, viewSession, type SessionFacts } from './session-view'

const { CONNECTING, RECONNECTING, AUTO_RECONNECTING, RUNNING, PAUSED, IDLE } = LIVE_TRANSCRIPTION_STATUS

const recording: SessionFacts = {
  visitStatus: VISIT_STATUS.InProgress,
  transcriptionStatus: RUNNING,
  sessionInterrupted: false,
  interruptionCategory: null,
  saveFailureLocked: false,
  transcriptionUnavailable: false,
  completionInProgress: false,
  recordedBy: null,
  recordsAudio: false,
  isOnline: true,
  isDesktopApp: false,
}
const paused = { visitStatus: VISIT_STATUS.Paused, transcriptionStatus: PAUSED } as const
const interrupted = { ...paused, sessionInterrupted: true } as const
const offline = { isOnline: false } as const

/** What is said, then what the clinician can do: pause or resume, end. */
const cases: [string, boolean, boolean, Partial<SessionFacts>][] = [
  ['Recording…', true, true, {}],
  ['Paused', true, true, paused],
  ['Paused', true, true, { ...paused, transcriptionStatus: IDLE }],
  ['Recording in another window', true, true, { ...paused, recordedBy: 'window' }],
  ['Recording on another device', true, true, { ...paused, recordedBy: 'device' }],
  ['Starting recording…', false, false, { transcriptionStatus: CONNECTING }],
  ['Reconnecting…', false, false, { transcriptionStatus: RECONNECTING }],
  ['Reconnecting…', true, true, { transcriptionStatus: AUTO_RECONNECTING }],
  ['Paused', false, true, { ...paused, ...offline }],
  ['Paused · offline', true, true, { ...paused, ...offline, recordsAudio: true }],
  ['Recording · offline', true, true, { ...offline, recordsAudio: true }],
  ['No internet connection', false, true, { ...interrupted, ...offline }],
  [
    'No internet connection',
    true,
    true,
    { ...interrupted, ...offline, transcriptionStatus: AUTO_RECONNECTING },
  ],
  ['Recording stopped', true, true, { ...interrupted, interruptionCategory: 'microphoneDenied' }],
  ["Paused: couldn't save (ERR-101)", false, false, { ...paused, saveFailureLocked: true }],
  [
    'Paused: transcription service unavailable (ERR-103)',
    true,
    true,
    { ...paused, transcriptionUnavailable: true },
  ],
]
test.each(cases)('"%s": pause or resume %s, end %s', (text, canPlayPause, canEnd, facts) => {
  const all = { ...recording, ...facts }
  const view = viewSession(all)
  expect({
    text: t(...sessionStatusText(all, view)),
    canPlayPause: !view.isPlayPauseDisabled,
    canEnd: !view.isEndDisabled,
  }).toEqual({ text, canPlayPause, canEnd })
})

test('the meter moves only while sound is captured', () => {
  const showing = [RUNNING, CONNECTING, RECONNECTING, AUTO_RECONNECTING].filter(
    (transcriptionStatus) => viewSession({ ...recording, transcriptionStatus }).showsRecording,
  )
  expect(showing).toEqual([RUNNING])
})

test('a page that waits for "Resume" says so, and one that ends the session does not', () => {
  const opened = { ...recording, ...paused, transcriptionStatus: IDLE }
  const isToldAbout = (facts: SessionFacts) => viewSession(facts).isNotHeardYet
  expect([opened, { ...opened, completionInProgress: true }].map(isToldAbout)).toEqual([true, false])
})
