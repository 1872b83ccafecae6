import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import { createBridge } from './create-bridge'

/** A channel whose other end notes what arrives. */
function connect() {
  const arrived: unknown[][] = []
  const shell = new EventEmitter()
  const line = {
    invoke: async (...sent: unknown[]) => void arrived.push(sent),
    send: (...sent: unknown[]) => void arrived.push(sent),
    on: shell.on.bind(shell),
    removeListener: shell.removeListener.bind(shell),
  }
  const say = (channel: string, value?: unknown) => shell.emit(channel, { sender: shell }, value)
  return { bridge: createBridge(line), arrived, say }
}

test('what the page says arrives on its channel, with the values that the shell reads', async () => {
  const { bridge, arrived } = connect()
  bridge.notchSetActive('Ana Ruiz', 12, 7, false)
  bridge.notchSetPaused(null, 12, null, true, 'Ask about sleep')
  bridge.notchSetIdle()
  bridge.notchRequestEndVisit(12, 'widget')
  bridge.toastStartTelehealth()
  await bridge.setNotificationPref('preSession', 'sound', false)
  await bridge.openPdf(new Uint8Array([1]), 'note.pdf')
  expect(arrived).toEqual([
    [
      'notch:state-change',
      {
        mode: 'active',
        patientName: 'Ana Ruiz',
        visitId: 12,
        patientId: 7,
        isPatientDeleted: false,
        prepNotes: null,
      },
    ],
    [
      'notch:state-change',
      {
        mode: 'paused',
        patientName: null,
        visitId: 12,
        patientId: null,
        isPatientDeleted: true,
        prepNotes: 'Ask about sleep',
      },
    ],
    ['notch:state-change', { mode: 'idle' }],
    ['notch:request-end-visit', { visitId: 12, analyticsSource: 'widget' }],
    ['toast:start-telehealth'],
    ['notifications:set-pref', 'preSession', 'sound', false],
    ['pdf:open', { data: new Uint8Array([1]), fileName: 'note.pdf' }],
  ])
})

test('each callback hears the value alone until it is taken back', () => {
  const { bridge, say } = connect()
  const [first, second, updater] = [vi.fn(), vi.fn(), vi.fn()]
  const stopFirst = bridge.onNotchStateChange(first)
  bridge.onNotchStateChange(second)
  bridge.onUpdaterEvent('updater:error', updater)

  say('notch:state-change', { mode: 'idle' })
  stopFirst()
  say('notch:state-change', { mode: 'idle' })
  say('updater:error', { reason: 'network' })

  expect(first.mock.calls).toEqual([[{ mode: 'idle' }]])
  expect(second.mock.calls).toEqual([[{ mode: 'idle' }], [{ mode: 'idle' }]])
  expect(updater.mock.calls).toEqual([[{ reason: 'network' }]])
})

test('what came before the page listened waits for its first callbacks, and not for ever', async () => {
  vi.useFakeTimers()
  const { bridge, say } = connect()
  const [opened, settings, late, level] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()]
  say('main:request-open-visit', 42)
  say('tray:open-settings', 'dictate')
  say('widget:audio-level', 1)

  bridge.onMainRequestOpenVisit(opened)
  bridge.onWidgetAudioLevel(level)
  await Promise.resolve()
  bridge.onMainRequestOpenVisit(late)
  vi.advanceTimersByTime(60_000)
  bridge.onTrayOpenSettings(settings)
  await Promise.resolve()
  vi.useRealTimers()

  expect(opened.mock.calls).toEqual([[42]])
  for (const callback of [settings, late, level]) expect(callback).not.toHaveBeenCalled()
})

test('what one person pressed does nothing once somebody else has signed in', async () => {
  const { bridge, say } = connect()
  const [resumed, ended, signsIn] = [vi.fn(), vi.fn(), vi.fn()]
  say('notch:request-resume', 'notch')
  say('notch:request-end-visit', { visitId: 42 })
  say('notch:request-login', undefined)
  say('auth:state-change', false)
  say('auth:state-change', true)

  bridge.onNotchRequestResume(resumed)
  bridge.onNotchRequestEndVisit(ended)
  bridge.onNotchRequestLogin(signsIn)
  await Promise.resolve()
  expect([resumed, ended, signsIn].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 1])
})
