import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { buildDefaultDictateSettings } from '../shared/dictate-defaults'
import { createDictateController } from './dictate-controller'
import { createKeyboard } from '../../local/desktop-runtime/keyboard-hook'
import { adaptKeyboardHook } from './keyboard-hook'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function createShell() {
  const told: unknown[] = []
  const shortcuts = new Map<string, () => void>()
  const state = {
    isSignedIn: true,
    isSessionIdle: true,
    isAccessibilityGranted: true,
    isPageLoading: false,
    isPageCrashed: false,
    isEscapeFree: true,
    clipboard: '',
  }
  let settings = buildDefaultDictateSettings('darwin')
  const { hook, pressed, down, up } = createKeyboard()
  const controller = createDictateController({
    platform: 'darwin',
    getDictateWindow: () => ({
      isDestroyed: () => false,
      webContents: {
        id: 3,
        isLoading: () => state.isPageLoading,
        isCrashed: () => state.isPageCrashed,
        reload: () => void told.push('reload'),
        send: (...message: unknown[]) => void told.push(message.length === 1 ? message[0] : message),
      },
    }),
    showDictateWindow: () => void told.push('show'),
    hideDictateWindow: () => void told.push('hide'),
    keyboard: adaptKeyboardHook(hook),
    globalShortcut: {
      register: (key, run) => state.isEscapeFree && Boolean(shortcuts.set(key, run)),
      unregister: (key) => void shortcuts.delete(key),
    },
    clipboard: { writeText: (text) => void (state.clipboard = text) },
    isAccessibilityGranted: () => state.isAccessibilityGranted,
    isSignedIn: () => state.isSignedIn,
    isSessionIdle: () => state.isSessionIdle,
    readSettings: () => settings,
    updateSettings: (patch) => (settings = { ...settings, ...patch }),
  })
  controller.start()
  return {
    controller,
    state,
    shortcuts,
    pressed,
    press: () => down('AltRight'),
    release: () => up('AltRight'),
    news: () => told.splice(0),
  }
}

const CAPTURE_START = ['dictate:capture-start', { language: null, source: 'shortcut' }]

test('a dictation is pasted once the finger has left the hotkey, and stays on the clipboard', async () => {
  const { controller, state, shortcuts, pressed, press, release, news } = createShell()
  press()
  expect([news(), [...shortcuts.keys()]]).toEqual([['show', CAPTURE_START], ['Escape']])
  vi.advanceTimersByTime(120_000)
  expect([news(), shortcuts.size]).toEqual([['dictate:capture-stop'], 0])

  controller.paste('Lungs clear.')
  await vi.advanceTimersByTimeAsync(1_000)
  expect([news(), state.clipboard, pressed]).toEqual([['hide'], 'Lungs clear.', []])
  release()
  await vi.advanceTimersByTimeAsync(0)
  expect(pressed).toEqual(['Meta+V'])
})

test.each([
  ['an update is required, whatever else', true, false, false, 'updateRequired'],
  ['nobody is signed in', false, false, false, 'signedOut'],
  ['a session is under way', false, true, false, 'sessionActive'],
])('a press says once why it does nothing: %s', (_, isUpdateRequired, isSignedIn, isSessionIdle, reason) => {
  const { controller, state, press, release, news } = createShell()
  controller.setUpdateRequired(isUpdateRequired)
  Object.assign(state, { isSignedIn, isSessionIdle })
  press()
  release()
  press()
  expect(news()).toEqual(['show', ['dictate:blocked', reason]])
})

test('a press does nothing before the page has loaded', () => {
  const { state, press, news } = createShell()
  state.isPageLoading = true
  press()
  expect(news()).toEqual([])
})

test('a press revives a page that has crashed, also in the middle of a dictation', () => {
  const { state, press, release, news } = createShell()
  press()
  release()
  news()
  state.isPageCrashed = true
  vi.advanceTimersByTime(1_000)
  news()
  press()
  expect(news()).toEqual(['reload'])
})

test('Escape cancels, also where another application holds it as a shortcut', () => {
  const { shortcuts, press, release, news } = createShell()
  press()
  shortcuts.get('Escape')?.()
  const cancelled = [['dictate:capture-abort', { reason: 'cancelled' }], 'hide']
  expect(news()).toEqual(['show', CAPTURE_START, ...cancelled])
  release()
  expect(shortcuts.size).toBe(0)
})

test('dictation rests without its permission and takes up again with it', () => {
  const { controller, state, press, news } = createShell()
  press()
  news()
  state.isAccessibilityGranted = false
  vi.advanceTimersByTime(5_000)
  expect(news()).toEqual([['dictate:capture-abort', { reason: 'dropped' }], 'hide', 'hide'])
  expect([controller.toggleHandsFree('widget'), controller.getStatus().accessibilityGranted]).toEqual([
    'unavailable',
    false,
  ])
  state.isAccessibilityGranted = true
  controller.getStatus()
  expect(controller.toggleHandsFree('widget')).toBe('started')
  controller.updateSettings({ enabled: false })
  expect(controller.toggleHandsFree('widget')).toBe('unavailable')
})

test('what was dictated hands-free until a session begins is pasted', () => {
  const { controller, news } = createShell()
  controller.toggleHandsFree('widget')
  news()
  controller.finishLatched()
  expect(news()).toEqual(['dictate:capture-stop'])
})
