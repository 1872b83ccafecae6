import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { holdAutomaticReload, installStaleChunkReload, isChunkLoadError } from './stale-chunks'

const reload = vi.fn<() => void>()
let uninstall = () => {}

beforeEach(() => {
  sessionStorage.clear()
  reload.mockClear()
  uninstall = installStaleChunkReload({ reload })
})
afterEach(() => uninstall())

const fail = (message: string) =>
  window.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload: new Error(message) }))

test('each missing file reloads the page once', () => {
  fail('Failed to fetch dynamically imported module: /pdf-1.js')
  fail('Failed to fetch dynamically imported module: /pdf-1.js')
  expect(reload).toHaveBeenCalledTimes(1)
  fail('Unable to preload CSS for /pdf-2.css')
  expect(reload).toHaveBeenCalledTimes(2)
})

test('nothing reloads while a session records; the first failure after it still has its reload', () => {
  let isRecording = true
  holdAutomaticReload(() => isRecording)
  fail('Failed to fetch dynamically imported module: /pdf-1.js')
  expect(reload).not.toHaveBeenCalled()
  isRecording = false
  fail('Failed to fetch dynamically imported module: /pdf-1.js')
  expect(reload).toHaveBeenCalledTimes(1)
})

test('a damaged memory reloads nothing, for it could not stop the second time', () => {
  sessionStorage.setItem('halvend:stale-chunk-reloaded', '{')
  fail('Unable to preload CSS for /pdf-2.css')
  expect(reload).not.toHaveBeenCalled()
})

test('only a missing file is told as a new version', () => {
  expect(isChunkLoadError(new Error('Importing a module script failed.'))).toBe(true)
  expect(isChunkLoadError(new Error('Request failed with status code 500'))).toBe(false)
  expect(isChunkLoadError('Importing a module script failed.')).toBe(false)
})
