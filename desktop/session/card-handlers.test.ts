import { afterEach, expect, test } from 'vitest'
import { openWindows } from '../bridge/windows-in-tests'
import type { ToastPayload } from '../shared/bridge-records'
import { deviceSettingsOf } from '../settings/device-settings'
import { createCardHandlers } from './card-handlers'
import { setSessionMode } from './session-state'

afterEach(() => setSessionMode('idle'))

const settingsWith = deviceSettingsOf('darwin')

function cards({ isSignedIn = true, settings = settingsWith({}) } = {}) {
  const opened = openWindows()
  const pushed: ToastPayload[] = []
  const removed: string[] = []
  const accepts: boolean[] = []
  const handlers = createCardHandlers({
    pages: opened.pages,
    getSettings: () => settings,
    isSignedIn: () => isSignedIn,
    pushToast: (card) => pushed.push(card),
    removeToast: (id) => removed.push(id),
    resizeToast: () => {},
    setToastIgnoreMouse: () => {},
    setWidgetAcceptsNotifications: (value) => accepts.push(value),
    reminderScheduler: { sync: () => {} },
  })
  return { ...opened, ...handlers, pushed, removed, accepts, main: opened.windows.main! }
}

const transcript = { visitId: 42, title: 'Transcript ready', body: 'Ana Ruiz' }

test('a finished transcript gets a card that opens its visit, once', () => {
  const { requests, messages, main, toast, pushed, removed, log } = cards()
  expect(requests['notifications:transcript-ready'](main.webContents, transcript)).toBe(true)
  expect(pushed).toEqual([
    {
      id: 'transcript-ready-42',
      kind: 'generic',
      title: 'Transcript ready',
      body: 'Ana Ruiz',
      sound: false,
    },
  ])
  messages['toast:open-main'](toast.webContents, 'transcript-ready-42')
  messages['toast:open-main'](toast.webContents, 'transcript-ready-42')
  expect(main.heard).toEqual([['main:request-open-visit', 42]])
  expect(removed).toEqual(['transcript-ready-42', 'transcript-ready-42'])
  expect(log).toEqual(['focus taken', 'shown', 'focus taken', 'shown'])
})

test('the page shows its own notice when the shell shows no card', () => {
  const answer = ({ requests, main }: ReturnType<typeof cards>) =>
    requests['notifications:transcript-ready'](main.webContents, transcript)
  expect(answer(cards({ isSignedIn: false }))).toBe(false)
  const { requests, widget } = cards()
  expect(requests['notifications:transcript-ready'](widget.webContents, transcript)).toBe(false)
  setSessionMode('paused')
  expect(answer(cards())).toBe(false)
})

test('a notice of a session follows its setting, and a fault always shows', () => {
  const OFF = { enabled: false, sound: false }
  const settings = settingsWith({
    notifications: { sessionEndingSoon: OFF, sessionAutoClosed: { sound: false } },
  })
  const { messages, main, pushed } = cards({ settings })
  for (const type of ['sessionEndingSoon', 'sessionAutoClosed', 'sessionNoAudio'] as const)
    messages['notifications:session-event'](main.webContents, { type, title: '', body: '' })
  expect(pushed.map(({ id, sound }) => [id, sound])).toEqual([
    ['sessionAutoClosed', false],
    ['sessionNoAudio', true],
  ])
})

test('a page reaches only the cards that are its own', () => {
  const { messages, main, widget, removed, accepts } = cards()
  messages['reminders:start-failed-clear'](main.webContents, 'pre-session-visit-1')
  messages['reminders:start-failed-clear'](main.webContents, 'start-failed-work:1')
  expect(removed).toEqual(['start-failed-work:1'])
  messages['widget:notifications-ready'](main.webContents, true)
  messages['widget:notifications-ready'](widget.webContents, true)
  expect(accepts).toEqual([true])
})
