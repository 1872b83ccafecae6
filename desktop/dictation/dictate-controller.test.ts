import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { buildDefaultDictateSettings } from '../shared/dictate-defaults'
import { createDictateController } from './dictate-controller'
import { createKeyboard } from '../../local/desktop-runtime/keyboard-hook'
import { createKeyboardHook } from './keyboard-hook'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function createShell(platform = 'darwin') {
  const told: unknown[] = []
  const shortcuts = new Map<string, () => void>()
  const state = {
    isSignedIn: true,
    isSessionIdle: true,
    isAccessibilityGranted: true,
    isPageLoading: false,
    isPageCrashed: false,
    isEscapeFree: true,
    isKeyboardMissing: false,
    clipboard: 'About the patient before',
    /** How often the clipboard does not take a text, and whether it says so. */
    refusals: 0,
    saysSo: true,
    /** What the clinician chooses where a text was not pasted. */
    answers: [] as number[],
  }
  let settings = buildDefaultDictateSettings(platform)
  const { hook, pressed, down, up } = createKeyboard()
  const controller = createDictateController({
    platform,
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
    keyboard: createKeyboardHook(() => {
      if (state.isKeyboardMissing) throw new Error('No such program')
      return hook
    }),
    globalShortcut: {
      register: (key, run) => state.isEscapeFree && Boolean(shortcuts.set(key, run)),
      unregister: (key) => void shortcuts.delete(key),
    },
    clipboard: {
      readText: () => Promise.resolve(state.clipboard),
      async writeText(text) {
        state.refusals -= 1
        if (state.refusals < 0) state.clipboard = text
        else if (state.saysSo) throw new Error('Another program has it')
      },
    },
    async ask(_topic, { message }) {
      told.push(message)
      return state.answers.shift() ?? 0
    },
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

const NOT_PASTED = 'Your dictation was not pasted.'
const CAPTURE_START = ['dictate:capture-start', { language: null, source: 'shortcut' }]

test('a dictation is pasted once the finger has left the hotkey, and stays on the clipboard', async () => {
  const { controller, state, shortcuts, pressed, press, release, news } = createShell()
  expect(controller.isPending()).toBe(false)
  press()
  expect([news(), [...shortcuts.keys()]]).toEqual([['show', CAPTURE_START], ['Escape']])
  vi.advanceTimersByTime(120_000)
  expect([news(), shortcuts.size]).toEqual([['dictate:capture-stop'], 0])

  const pasted = controller.paste('Lungs clear.')
  await vi.advanceTimersByTimeAsync(1_000)
  expect(await pasted).toBe(true)
  expect([news(), state.clipboard, pressed]).toEqual([['hide'], 'Lungs clear.', []])
  expect(controller.isPending()).toBe(true)
  release()
  await vi.advanceTimersByTimeAsync(1_000)
  expect([pressed, controller.isPending()]).toEqual([['Meta+V'], false])
})

test('the next sentence is heard while the one before is written, and each is pasted whole', async () => {
  const { controller, state, pressed, press, release, news } = createShell()
  press()
  vi.advanceTimersByTime(1_000)
  release()
  press()
  expect(news()).toEqual(['show', CAPTURE_START, 'dictate:capture-stop', 'show', CAPTURE_START])
  const first = controller.paste('Lungs clear.')
  const second = controller.paste('Heart regular.')
  await vi.advanceTimersByTimeAsync(60_000)
  // A paste would end what is heard: any other key makes the hotkey a modifier.
  expect([await first, state.clipboard, pressed, news()]).toEqual([true, 'Lungs clear.', [], []])
  release()
  await vi.advanceTimersByTimeAsync(200)
  expect([state.clipboard, pressed]).toEqual(['Lungs clear.', ['Meta+V']])
  await vi.advanceTimersByTimeAsync(1_000)
  expect([await second, state.clipboard, pressed]).toEqual([true, 'Heart regular.', ['Meta+V', 'Meta+V']])
})

test('a sentence that is still written is waited for when the one before is pasted, or the next dropped', async () => {
  const { controller, press, release } = createShell()
  for (let sentence = 0; sentence < 2; sentence += 1) {
    press()
    vi.advanceTimersByTime(1_000)
    release()
  }
  void controller.paste('Lungs clear.')
  await vi.advanceTimersByTimeAsync(1_000)
  press()
  release()
  await vi.advanceTimersByTimeAsync(1_000)
  expect(controller.isPending()).toBe(true)
  void controller.paste('Heart regular.')
  await vi.advanceTimersByTimeAsync(1_000)
  expect(controller.isPending()).toBe(false)
})

test('a dictation without words is waited for no longer, also when the next one begins at once', async () => {
  const { controller, press, release } = createShell()
  press()
  vi.advanceTimersByTime(1_000)
  release()
  controller.forgetLostTexts()
  press()
  vi.advanceTimersByTime(1_000)
  release()
  expect(controller.isPending()).toBe(true)
  void controller.paste('Heart regular.')
  await vi.advanceTimersByTimeAsync(1_000)
  expect(controller.isPending()).toBe(false)
})

test.each([
  ['for a moment', 3, [], [], true, ['Ctrl+V']],
  ['until the clinician copies the text again', 12, [0], [NOT_PASTED], true, []],
  ['until the clinician gives the text up', 99, [0, 1], [NOT_PASTED, NOT_PASTED], false, []],
])(
  'the clipboard takes nothing %s: the dictation before is never pasted',
  async (_, refusals, answers, told, isCopied, keys) => {
    for (const saysSo of [true, false]) {
      const { controller, state, pressed, news } = createShell('win32')
      Object.assign(state, { refusals, saysSo, answers: [...answers] })
      const pasted = controller.paste('Lungs\nclear.')
      await vi.advanceTimersByTimeAsync(5_000)
      expect([await pasted, news(), pressed]).toEqual([isCopied, ['hide', ...told], keys])
      expect(state.clipboard).toBe(isCopied ? 'Lungs\nclear.' : 'About the patient before')
    }
  },
)

test('without a keyboard to hear, the widget says that there is no dictation, until there is one', () => {
  const { controller, state, press, news } = createShell()
  controller.updateSettings({ enabled: false })
  state.isKeyboardMissing = true
  controller.updateSettings({ enabled: true })
  news()
  expect([controller.getStatus().keyboardAvailable, controller.toggleHandsFree('widget')]).toEqual([
    false,
    'busy',
  ])
  expect(news()).toEqual(['show', ['dictate:blocked', 'noKeyboard'], 'show'])
  controller.close()
  state.isKeyboardMissing = false
  vi.advanceTimersByTime(5_000)
  news()
  press()
  expect(news()).toEqual(['show', CAPTURE_START])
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

test('what a page had heard or was writing when it crashed is waited for no longer', () => {
  for (const isReleased of [false, true]) {
    const { controller, press, release } = createShell()
    press()
    vi.advanceTimersByTime(1_000)
    if (isReleased) release()
    expect(controller.isPending()).toBe(true)
    controller.onPageGone()
    release()
    expect(controller.isPending()).toBe(false)
  }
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
