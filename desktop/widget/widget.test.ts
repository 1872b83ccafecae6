import { EventEmitter } from 'node:events'
import type { App, BrowserWindow, Screen } from 'electron'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import { startClickThrough } from './click-through'
import { redirectWidgetActivation } from './widget-activation'
import { bindWidgetDisplayObserver } from './widget-display-observer'
import { createWidgetFocusRelease } from './widget-focus'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const TICK_MS = 60

test('the widget takes the mouse only where its page draws', async () => {
  const pointer = { x: 110, y: 60 }
  const told: unknown[] = []
  const page = { isLoading: false, answer: (): Promise<unknown> => Promise.resolve(true) }
  const isInteractive = startClickThrough(
    standIn<BrowserWindow>({
      isDestroyed: () => false,
      isVisible: () => true,
      getBounds: () => ({ x: 100, y: 50, width: 500, height: 400 }),
      setIgnoreMouseEvents: (isIgnoring: boolean) => void told.push(isIgnoring),
      webContents: {
        executeJavaScript: () => page.answer(),
        isLoadingMainFrame: () => page.isLoading,
        sendInputEvent: (event: unknown) => void told.push(event),
      },
    }),
    () => pointer,
  )
  const interactiveNow = async () => {
    await vi.advanceTimersByTimeAsync(TICK_MS)
    return isInteractive()
  }
  expect([isInteractive(), await interactiveNow(), await interactiveNow()]).toEqual([false, true, true])
  expect(told).toEqual([true, { type: 'mouseLeave', x: 0, y: 0 }, false, { type: 'mouseMove', x: 10, y: 10 }])

  page.answer = () => Promise.reject(new Error('the page is gone'))
  expect(await interactiveNow()).toBe(false)
  page.answer = () => Promise.resolve(true)
  expect(await interactiveNow()).toBe(true)
  page.isLoading = true
  expect(await interactiveNow()).toBe(false)
  page.isLoading = false
  expect(await interactiveNow()).toBe(true)
  page.answer = () => new Promise(() => {}) // it hangs
  await vi.advanceTimersByTimeAsync(1_000)
  expect(await interactiveNow()).toBe(false)
  page.answer = () => Promise.resolve(true)
  await vi.advanceTimersByTimeAsync(1_000)
  expect(await interactiveNow()).toBe(true)
  pointer.x = 600
  expect(await interactiveNow()).toBe(false)
})

test('coming to the application shows its main window, a click on the widget does not', () => {
  const app = new EventEmitter()
  const widget = standIn<BrowserWindow>({})
  const showMainWindow = vi.fn()
  const state = { isInteractive: false }
  const stop = redirectWidgetActivation({
    app: standIn<App>(app),
    widget,
    isWidgetInteractive: () => state.isInteractive,
    showMainWindow,
  })
  const showsAfter = (...events: string[]) => {
    for (const event of events) app.emit(event, {}, widget)
    return showMainWindow.mock.calls.length
  }
  expect(showsAfter('browser-window-focus')).toBe(0)
  expect(showsAfter('did-become-active', 'did-resign-active', 'browser-window-focus')).toBe(0)
  expect(showsAfter('did-become-active', 'browser-window-focus', 'browser-window-focus')).toBe(1)
  state.isInteractive = true
  expect(showsAfter('did-become-active', 'browser-window-focus')).toBe(1)
  state.isInteractive = false
  stop()
  expect(showsAfter('did-become-active', 'browser-window-focus')).toBe(1)
})

test('the widget fills its display once the displays have settled', () => {
  const displays = new EventEmitter()
  const setBounds = vi.fn()
  const widget = Object.assign(new EventEmitter(), {
    isDestroyed: () => false,
    getBounds: () => ({ x: 0, y: 0, width: 800, height: 600 }),
    setBounds,
  })
  const workArea = { x: 0, y: 25, width: 1440, height: 875 }
  bindWidgetDisplayObserver(
    widget,
    standIn<Screen>(Object.assign(displays, { getDisplayMatching: () => ({ workArea }) })),
  )
  for (const event of ['display-removed', 'display-metrics-changed', 'display-metrics-changed']) {
    displays.emit(event)
    vi.advanceTimersByTime(300)
  }
  expect(setBounds).not.toHaveBeenCalled()
  vi.advanceTimersByTime(100)
  expect(setBounds.mock.calls).toEqual([[workArea]])
  displays.emit('display-added')
  widget.emit('closed')
  vi.advanceTimersByTime(1_000)
  expect(setBounds).toHaveBeenCalledTimes(1)
})

test.each([
  ['darwin', true, ['activate']],
  ['darwin', false, ['activate', 'blur']],
  ['win32', true, ['blur']],
])('a clicked widget gives the focus back on %s (helper works: %s)', async (platform, works, steps) => {
  const done: string[] = []
  const widget = Object.assign(new EventEmitter(), {
    isDestroyed: () => false,
    isFocused: () => false,
    blur: () => void done.push('blur'),
  })
  const activatePrevious = () => {
    done.push('activate')
    return Promise.resolve(works)
  }
  const release = createWidgetFocusRelease(widget, { activatePrevious, platform })
  await release()
  expect(done).toEqual([])
  widget.emit('focus')
  await release()
  expect(done).toEqual(steps)
})
