import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openWindows } from '../bridge/windows-in-tests'
import type { DictateActivity, NotchState } from '../shared/bridge-records'
import { IDLE_DICTATE_ACTIVITY } from '../shared/dictate-defaults'
import { mirrorMessages } from './mirror-handlers'
import { getSessionMode, setSessionMode, START_PENDING_CEILING_MS } from './session-state'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  setSessionMode('idle')
  vi.useRealTimers()
})

const active: NotchState = {
  mode: 'active',
  patientName: 'Ana Ruiz',
  visitId: 12,
  patientId: 7,
  isPatientDeleted: false,
  prepNotes: null,
}

function mirror() {
  const { windows, widget, pages } = openWindows()
  const done: string[] = []
  let loadWidget = () => {}
  let crash = () => {}
  let signOut = () => {}
  let isSignedIn = true
  const messages = mirrorMessages({
    pages,
    askedStart: { settle: () => done.push('start settled') },
    pushToast: ({ id }) => done.push(`shown ${id}`),
    removeToast: (id) => done.push(`removed ${id}`),
    dictateController: {
      finishLatched: () => done.push('dictation finished'),
      forgetLostTexts: () => done.push('lost texts forgotten'),
    },
    onMainPageCrash: (listener) => (crash = listener),
    onWidgetLoaded: (listener) => (loadWidget = listener),
    isSignedIn: () => isSignedIn,
    onSignOut: (listener) => (signOut = listener),
  })
  const page = windows.main!.webContents
  return {
    done,
    heard: () => widget.heard.splice(0),
    loadWidget: () => loadWidget(),
    crash: () => crash(),
    signOut: () => {
      isSignedIn = false
      signOut()
    },
    report: (state: NotchState) => messages['notch:state-change'](page, state),
    dictating: (state: DictateActivity['state']) =>
      messages['dictate:report-activity'](page, { ...IDLE_DICTATE_ACTIVITY, state }),
    startPending: (isPending: boolean) => messages['session:start-pending'](page, isPending),
  }
}

test('a start lasts until its session runs, whatever else is reported', () => {
  const { done, heard, report, startPending } = mirror()
  startPending(true)
  report({ mode: 'idle' })
  expect(getSessionMode()).toBe('starting')
  expect(done).toEqual(['removed meeting-detected'])

  vi.advanceTimersByTime(10_000)
  report(active)
  vi.advanceTimersByTime(START_PENDING_CEILING_MS)
  expect(getSessionMode()).toBe('active')
  expect(done).toContain('dictation finished')

  heard()
  startPending(true)
  expect([getSessionMode(), heard()]).toEqual(['active', []])
  startPending(false)
  expect([getSessionMode(), heard()]).toEqual(['active', [['session:start-pending-changed', false]]])
})

test('the cards about a session go when it ends, and not before', () => {
  const { done, report } = mirror()
  report(active)
  done.length = 0
  report({ ...active, mode: 'paused' })
  expect(done.splice(0)).toEqual(['dictation finished'])
  report({ mode: 'idle' })
  report({ mode: 'idle' })
  expect(done).toEqual([
    'removed meeting-detected',
    'removed sessionSaveError',
    'removed sessionNoAudio',
    'removed sessionNoWords',
    'removed sessionPatientNotHeard',
    'removed sessionTranscriptionError',
  ])
})

test('nobody waits for the words of a dictation once its page says that it has none', () => {
  const { dictating, done } = mirror()
  dictating('transcribing')
  expect(done).toEqual([])
  dictating('error')
  expect(done).toEqual(['lost texts forgotten'])
})

test('a page that crashes while it records leaves a paused session, and a card until somebody is heard again', () => {
  const { crash, done, heard, report } = mirror()
  report({ ...active, mode: 'paused' })
  crash()
  expect(done).not.toContain('shown sessionTranscriptionError')

  report(active)
  done.length = 0
  heard()
  crash()
  expect([getSessionMode(), done]).toEqual(['paused', ['shown sessionTranscriptionError']])
  expect(heard()).toContainEqual(['notch:state-change', { ...active, mode: 'paused' }])
  report(active)
  expect(done).toContain('removed sessionTranscriptionError')
})

test('a start of which no more is heard ends by itself, also in the widget', () => {
  const { heard, startPending } = mirror()
  startPending(true)
  vi.advanceTimersByTime(START_PENDING_CEILING_MS)
  expect(getSessionMode()).toBe('idle')
  expect(heard()).toEqual([
    ['session:start-pending-changed', true],
    ['session:start-pending-changed', false],
  ])
})

test('a widget that loads during a session shows it, and nothing of it to whoever signs in next', () => {
  const { heard, loadWidget, report, signOut } = mirror()
  report({ ...active, mode: 'paused' })
  heard()
  loadWidget()
  expect(heard()).toEqual([['notch:state-change', { ...active, mode: 'paused' }]])
  signOut()
  expect([getSessionMode(), heard()]).toEqual(['idle', [['notch:state-change', { mode: 'idle' }]]])
  report({ ...active, mode: 'paused' })
  loadWidget()
  expect([getSessionMode(), heard()]).toEqual(['idle', []])
})
