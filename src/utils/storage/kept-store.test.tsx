import { afterEach, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { createKeptStore } from './kept-store'

const NAME = 'kept-store-of-this-test'
const [reminder, sound] = [z.boolean(), z.boolean()]

/** A frame of the same site: what it writes reaches this page as another window's does. */
function openOtherWindow() {
  const frame = document.body.appendChild(document.createElement('iframe'))
  return (state: object, version: number) =>
    frame.contentWindow?.localStorage.setItem(NAME, JSON.stringify({ state, version }))
}

afterEach(() => {
  document.querySelector('iframe')?.remove()
  localStorage.removeItem(NAME)
})

const stored = () => JSON.parse(localStorage.getItem(NAME) ?? '')

test("a window's change leaves what another has changed meanwhile", async () => {
  const store = createKeptStore(() => ({ reminder: true, sound: true }), {
    name: NAME,
    kept: { reminder, sound },
  })
  const writeElsewhere = openOtherWindow()
  writeElsewhere({ reminder: false, sound: true }, 0)
  await expect.poll(() => store.getState().reminder).toBe(false)

  store.setState({ sound: false })
  expect(stored().state).toEqual({ reminder: false, sound: false })
})

test('the window of a newer release keeps its own form of the store', async () => {
  const options = { name: NAME, migrate: () => ({ seen: 'nothing' }), kept: { seen: z.string() } }
  const older = createKeptStore(() => ({ seen: 'old' }), { ...options, version: 1 })
  const newer = createKeptStore(() => ({ seen: 'nothing' }), { ...options, version: 2 })
  const writeElsewhere = openOtherWindow()
  writeElsewhere({ seen: 'new' }, 2)
  await expect.poll(() => newer.getState().seen).toBe('new')
  expect(older.getState().seen).toBe('old')
  expect(stored()).toEqual({ state: { seen: 'new' }, version: 2 })
})

test('a browser whose storage is full keeps nothing, and the page goes on', () => {
  const store = createKeptStore(() => ({ sound: true }), { name: NAME, kept: { sound } })
  const refuse = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  store.setState({ sound: false })
  refuse.mockRestore()
  expect(store.getState()).toEqual({ sound: false })
})

test('a field that an earlier version wrote in another form costs only itself', () => {
  localStorage.setItem(NAME, JSON.stringify({ state: { reminder: 'off', sound: false }, version: 0 }))
  const store = createKeptStore(() => ({ reminder: true, sound: true }), {
    name: NAME,
    kept: { reminder, sound },
  })
  expect(store.getState()).toEqual({ reminder: true, sound: false })
})
