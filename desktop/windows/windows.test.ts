import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import { dictatePlace, toastPlace } from './overlay-place'
import {
  bridgeArguments,
  isBridgeAllowed,
  isOwnOrigin,
  isOwnPage,
  isWebAddress,
  pageAddress,
} from './page-address'
import { createToastCards } from './toast-cards'
import { WindowStateObserver } from './window-state-observer'

const packaged = 'file:///C:/Users/Jane%20Doe/app/dist/index.html'
const served = 'http://localhost:5173'

test('each window loads its own page and stays on it', () => {
  expect([pageAddress(packaged), pageAddress(packaged, 'toast'), pageAddress(served, 'widget')]).toEqual([
    packaged,
    `${packaged}?toast=1`,
    'http://localhost:5173?widget=1',
  ])
  // A query, a hash and the case of the drive letter leave a page the same page.
  const own = [pageAddress(packaged, 'toast'), `${packaged.replace('C:', 'c:')}#/visits`]
  const foreign = [
    'file:///etc/passwd',
    packaged.replace('//', '//server'),
    'https://example.org/dist/index.html',
    'no address',
  ]
  expect([...own, ...foreign].filter((address) => isOwnPage(address, packaged))).toEqual(own)
  // Under a served page the path is free, but the port counts: 5174 is foreign although the host
  // is the same.
  const addresses = ['http://localhost:5173/visits', 'http://localhost:5174/', pageAddress(served)]
  expect(addresses.filter((address) => isOwnPage(address, served))).toEqual([addresses[0], addresses[2]])
})

test('another page that the main window leaves for gets no bridge, and no permissions unless it is a file of this computer', () => {
  // Gives a pair for each address: whether the bridge is allowed, then whether the origin counts
  // as own. Only the last row splits them, as a local file outside the app shares the origin but
  // is not the page.
  const isTrusted = (address: string, ownPage: string) => [
    isBridgeAllowed(address, ['electron', ...bridgeArguments(ownPage)]),
    isOwnOrigin(address, ownPage),
  ]
  expect([
    isTrusted(pageAddress(packaged), packaged),
    isTrusted(pageAddress(served), served),
    isTrusted('https://example.org/', packaged),
    isTrusted('https://example.org/', served),
    isTrusted(served, packaged),
    isTrusted('file://server/share/dist/index.html', packaged),
    isTrusted('file:///C:/Users/Jane%20Doe/Downloads/index.html', packaged),
  ]).toEqual([
    [true, true],
    [true, true],
    [false, false],
    [false, false],
    [false, false],
    [false, false],
    [false, true],
  ])
})

test('only web addresses leave for the browser', () => {
  const addresses = [
    'https://example.org',
    'mailto:a@example.org',
    'file:///etc/passwd',
    'halvend://open',
    '',
  ]
  expect(addresses.filter(isWebAddress)).toEqual(['https://example.org'])
})

test('overlays stand inside the work area', () => {
  const workArea = { x: -1440, y: 25, width: 1441, height: 1_000 }
  // The right edge is -1440 + 1441 = 1. Less a width of 440 and a margin of 16 that is x = -455,
  // and the same margin above and below leaves 1000 - 32 = 968 of height.
  expect(toastPlace(workArea)).toEqual({ x: -455, y: 41, width: 440, height: 968 })
  // Centred: (1441 - 420) / 2 = 510.5, so x would be -929.5 and comes out as the whole number
  // -929. The lower edge, 841 + 88 = 929, stands 96 above the work area's end at 1025.
  expect(dictatePlace(workArea)).toEqual({ x: -929, y: 841, width: 420, height: 88 })
})

test('the toast window shows while its page has cards, and a new card lets clicks through again', () => {
  // One list takes the window's calls, the page's messages and show or hide, so the comparison
  // proves their order across all three.
  const done: unknown[] = []
  const window = {
    isDestroyed: () => false,
    setIgnoreMouseEvents: (...values: unknown[]) => void done.push(values),
    webContents: {
      isDestroyed: () => false,
      isCrashed: () => false,
      reload: () => {},
      isLoadingMainFrame: () => false,
      once: () => {},
      send: (...values: unknown[]) => void done.push(values),
    },
  }
  const toast = createToastCards({
    window,
    show: () => void done.push('show'),
    hide: () => void done.push('hide'),
  })
  toast.setToastIgnoreMouse(false)
  toast.resizeToast(0)
  toast.showDebugToast('Test', 'Body')
  toast.resizeToast(120)
  expect(done).toEqual([
    [false],
    'hide',
    [true, { forward: true }],
    'show',
    ['toast:push', { id: 'debug-toast', kind: 'generic', title: 'Test', body: 'Body', sound: false }],
    'show',
  ])
})

test('a change of the focus is told once', () => {
  const state = { isFocused: false }
  const observer = new WindowStateObserver(() => state.isFocused)
  const window = new EventEmitter()
  const listener = vi.fn()
  observer.observeWindow(window)
  observer.subscribe(listener)
  // The reading is still false here, as at the start, so this event tells nobody. The first focus
  // event below makes the one call, and the second finds the answer unchanged.
  window.emit('ready-to-show')
  state.isFocused = true
  window.emit('focus')
  window.emit('focus')
  expect([observer.hasFocusedWindow, listener.mock.calls.length]).toEqual([true, 1])
})
