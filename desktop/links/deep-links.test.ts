import { expect, test, vi } from 'vitest'
import { createDeepLinks } from './deep-links'

/** A main window whose page may still be loading, or which is not there yet. */
function openApplication() {
  const heard: unknown[] = []
  const state = { hasWindow: true, isLoading: false, isSignInWanted: false }
  const window = {
    webContents: {
      isLoadingMainFrame: () => state.isLoading,
      send: (...values: unknown[]) => void heard.push(values),
    },
  }
  const links = createDeepLinks({
    scheme: 'halvend',
    wasSignInBegun: (state) => state === 'ours',
    confirmSignIn: () => Promise.resolve(state.isSignInWanted),
    getMainWindow: () => (state.hasWindow ? window : null),
    focusMainWindow: () => void heard.push('to the front'),
  })
  return { state, heard, ...links }
}

test('a link reaches the page of the running application at once', () => {
  const { handleDeepLink, heard } = openApplication()
  handleDeepLink(['halvend', 'halvend://connectors?connector=drive&state=s'])
  handleDeepLink('halvend://calendar')
  handleDeepLink('halvend://open')
  handleDeepLink('mailto://someone')
  expect(heard).toEqual([
    'to the front',
    ['connector:claim', { connector: 'drive', state: 's' }],
    'to the front',
    ['calendar:connected'],
    'to the front',
  ])
})

test('a page that loads gets the newest link of each kind, once', () => {
  const { state, handleDeepLink, flushPending, heard } = openApplication()
  state.hasWindow = false
  handleDeepLink('halvend://drive-picker?request=r&cancelled=1')
  flushPending()
  state.hasWindow = true
  state.isLoading = true
  for (const link of [
    'calendar',
    'calendar?claim=c',
    ...['old', 'new'].map((code) => `auth?state=ours&code=${code}`),
  ])
    handleDeepLink(`halvend://${link}`)
  expect(heard.filter(Array.isArray)).toEqual([])

  state.isLoading = false
  flushPending()
  flushPending()
  expect(heard.filter(Array.isArray)).toEqual([
    ['auth:deep-link-code', 'new'],
    ['calendar:claim', 'c'],
    ['connector:drive-picked', { requestId: 'r', files: null }],
  ])
})

test('a sign-in that did not begin here needs a yes', async () => {
  const { state, handleDeepLink, heard } = openApplication()
  handleDeepLink('halvend://auth?code=theirs')
  handleDeepLink('halvend://auth?code=theirs&state=guessed')
  await new Promise((resolve) => void setTimeout(resolve))
  state.isSignInWanted = true
  handleDeepLink('halvend://auth?code=wanted')
  await vi.waitFor(() => expect(heard.filter(Array.isArray)).toEqual([['auth:deep-link-code', 'wanted']]))
})
