import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openWindows } from '../bridge/windows-in-tests'
import { accountRequests } from './account-handlers'
import { createBrowserSignIn } from './browser-sign-in'
import { createSignedInState } from './signed-in-state'
import { createTokenFile } from './token-file'

let folder = ''
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'account-'))))
afterEach(() => rmSync(folder, { recursive: true }))

/** Writes texts in a form that a reader does not know, and wants an older form renewed. */
const encryption = {
  encryptStringAsync: async (text: string) => Buffer.from(`new:${btoa(text)}`),
  async decryptStringAsync(bytes: Buffer) {
    const [form, text = ''] = bytes.toString().split(':')
    return { result: atob(text), shouldReEncrypt: form !== 'new' }
  },
}

function start(storage = encryption) {
  const { pages, windows, toast } = openWindows()
  const path = join(folder, 'auth.token')
  const state = createSignedInState(() => existsSync(path))
  const browserSignIn = createBrowserSignIn(() => join(folder, 'sign-in.state'))
  const opened: string[] = []
  const requests = accountRequests({
    pages,
    state,
    tokenFile: createTokenFile({ getPath: () => path, encryption: storage }),
    browserSignIn,
    openBrowser: async (sent) => void opened.push(sent),
  })
  const sender = windows.main!.webContents
  return {
    path,
    state,
    opened,
    openBrowserLogin: requests['auth:open-browser-login'],
    wasBegunHere: browserSignIn.wasBegunHere,
    heard: toast.heard,
    isSignedIn: requests['auth:get-state'],
    read: requests['auth:get-token'],
    store: (token: string) => requests['auth:store-token'](sender, token),
    remove: requests['auth:delete-token'],
  }
}

test('a session outlives a restart, unreadable on the disk, and ends everywhere with the sign-out', async () => {
  const first = start()
  expect([first.isSignedIn(), await first.read()]).toEqual([false, null])
  const follow = vi.fn()
  first.state.subscribeToAuthState(follow)
  await first.store('secret')
  await first.store('secret')
  expect(readFileSync(first.path, 'utf8')).not.toContain('secret')

  const second = start()
  expect([second.isSignedIn(), await second.read()]).toEqual([true, 'secret'])
  second.remove()
  expect([second.isSignedIn(), await second.read()]).toEqual([false, null])

  expect(first.heard).toEqual([
    ['auth:state-change', true],
    ['auth:state-change', true],
  ])
  expect(follow.mock.calls).toEqual([[true]])
  expect(second.heard).toEqual([['auth:state-change', false]])
})

test('a window that hears of the sign-in gets its token, though that is still being written', async () => {
  const { store, read } = start()
  const stored = store('secret')
  expect(await read()).toBe('secret')
  await stored
})

test('a token in an older form is read and renewed', async () => {
  const { path, read } = start()
  writeFileSync(path, `old:${btoa('secret')}`)
  expect(await read()).toBe('secret')
  expect(readFileSync(path, 'utf8')).toBe(`new:${btoa('secret')}`)
})

test('a token that can be read but not renewed is used', async () => {
  const encryptStringAsync = () => Promise.reject(new Error('No keychain'))
  const { path, read } = start({ ...encryption, encryptStringAsync })
  writeFileSync(path, `old:${btoa('secret')}`)
  expect(await read()).toBe('secret')
})

test('a sign-out while the token is written leaves none behind', async () => {
  const { path, store, remove } = start()
  const stored = store('secret')
  remove()
  await stored
  expect(existsSync(path)).toBe(false)
})

test('a token that cannot be kept fails the request and is not lost on the page', async () => {
  const encryptStringAsync = () => Promise.reject(new Error('No keychain'))
  const { path, store, isSignedIn, read } = start({ ...encryption, encryptStringAsync })
  await expect(store('secret')).rejects.toThrow('No keychain')
  expect([isSignedIn(), await read(), existsSync(path)]).toEqual([true, null, false])
})

test('only a sign-in that was begun here comes back, also to an application started anew', async () => {
  const first = start()
  expect([first.wasBegunHere(null), first.wasBegunHere('')]).toEqual([false, false])
  await first.openBrowserLogin()
  await first.openBrowserLogin()
  const second = start()
  for (const state of first.opened) expect(second.wasBegunHere(state)).toBe(true)

  await second.store('secret')
  expect(second.wasBegunHere(`${first.opened[0]}`)).toBe(false)
})
