/*
 * Checks when a page reloads itself after one of its files could not be loaded. The tests send the
 * preload error that Vite dispatches on the window and count calls of a fake `reload`.
 * `sessionStorage` holds the memory of earlier reloads, so it is emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { holdAutomaticReload, installStaleChunkReload, isChunkLoadError } from './stale-chunks'

const reload = vi.fn<() => void>()
let isOutdated = true
let uninstall = () => {}

beforeEach(() => {
  sessionStorage.clear()
  reload.mockClear()
  isOutdated = true
  // Reads `isOutdated` when asked, so a test can still change it after this.
  uninstall = installStaleChunkReload({ reload, isOutdated: () => Promise.resolve(isOutdated) })
})
afterEach(() => uninstall())

async function fail(message: string) {
  window.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload: new Error(message) }))
  // Lets the promise of `isOutdated` settle, so that a reload has happened by the time the test
  // looks.
  await Promise.resolve().then(() => {})
}

test('each missing file of an outdated page reloads it once', async () => {
  await fail('Failed to fetch dynamically imported module: /pdf-1.js')
  await fail('Failed to fetch dynamically imported module: /pdf-1.js')
  expect(reload).toHaveBeenCalledTimes(1)
  // Another file has its own reload, even though the first one has used up its own.
  await fail('Unable to preload CSS for /pdf-2.css')
  expect(reload).toHaveBeenCalledTimes(2)
})

test('a file that something else keeps away reloads nothing', async () => {
  isOutdated = false
  await fail('Failed to fetch dynamically imported module: /analytics.js')
  expect(reload).not.toHaveBeenCalled()
})

test('nothing reloads while a session records; the first failure after it still has its reload', async () => {
  let isRecording = true
  holdAutomaticReload(() => isRecording)
  await fail('Failed to fetch dynamically imported module: /pdf-1.js')
  expect(reload).not.toHaveBeenCalled()
  isRecording = false
  // The same file as before: a reload that was held back must not be remembered as done.
  await fail('Failed to fetch dynamically imported module: /pdf-1.js')
  expect(reload).toHaveBeenCalledTimes(1)
})

test('nothing reloads over a half-filled form, until it is empty or gone', async () => {
  document.body.innerHTML = '<input><div contenteditable></div>'
  const [field, editor] = document.body.children
  await userEvent.type(field!, 'Helen')
  await fail('Unable to preload CSS for /pdf-2.css')
  await userEvent.clear(field!)
  await userEvent.type(editor!, 'Since Monday')
  await fail('Unable to preload CSS for /pdf-2.css')
  expect(reload).not.toHaveBeenCalled()
  // Removed with its text still in it, so what counts is the text on the page now, not that
  // something was typed.
  editor!.remove()
  await fail('Unable to preload CSS for /pdf-2.css')
  expect(reload).toHaveBeenCalledTimes(1)
})

test('a damaged memory reloads nothing, for it could not stop the second time', async () => {
  // Text that cannot be parsed as JSON.
  sessionStorage.setItem('halvend:stale-chunk-reloaded', '{')
  await fail('Unable to preload CSS for /pdf-2.css')
  expect(reload).not.toHaveBeenCalled()
})

test('only a missing file is told as a new version', () => {
  expect(isChunkLoadError(new Error('Importing a module script failed.'))).toBe(true)
  expect(isChunkLoadError(new Error('Request failed with status code 500'))).toBe(false)
  // The same words as a plain string are not enough; it has to be an error.
  expect(isChunkLoadError('Importing a module script failed.')).toBe(false)
})
