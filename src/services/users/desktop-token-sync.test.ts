import { expect, test } from 'vitest'
import { syncAccessToken } from './desktop-token-sync'

/** A shell whose stored token the test sets, and whose announcements it makes. */
function fakeShell(stored: string | null) {
  const shell = {
    stored,
    announce: (_isSignedIn: boolean) => {},
    getAuthToken: async () => shell.stored,
    onAuthStateChange: (callback: (isSignedIn: boolean) => void) => {
      shell.announce = callback
      return () => {}
    },
  }
  return shell
}

const settled = () => new Promise((resolve) => setTimeout(resolve))

function pageWithToken(token: string | null) {
  const page = {
    token,
    setAccessToken: (next: string) => {
      page.token = next
    },
    clearAccessToken: () => {
      page.token = null
    },
  }
  return page
}

test('a window takes over the stored token, and that of a later sign-in elsewhere', async () => {
  const shell = fakeShell('first')
  const page = pageWithToken(null)
  syncAccessToken(shell, page)
  await settled()
  expect(page.token).toBe('first')

  shell.stored = 'second'
  shell.announce(true)
  await settled()
  expect(page.token).toBe('second')
})

test('a sign-in whose token could not be stored goes on with the token in memory', async () => {
  const shell = fakeShell(null)
  const page = pageWithToken('in memory')
  syncAccessToken(shell, page)
  shell.announce(true)
  await settled()
  expect(page.token).toBe('in memory')
})

test('a sign-out elsewhere drops the token, also one that is still being read', async () => {
  const shell = fakeShell('stored')
  const page = pageWithToken('stored')
  syncAccessToken(shell, page)
  shell.announce(true)
  shell.announce(false)
  await settled()
  expect(page.token).toBeNull()
})
