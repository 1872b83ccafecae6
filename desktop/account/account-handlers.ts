import type { RequestHandlers } from '../bridge/handlers'
import type { ShellPages } from '../bridge/shell-pages'
import type { createBrowserSignIn } from './browser-sign-in'
import type { createTokenFile } from './token-file'

interface AccountOptions {
  tokenFile: ReturnType<typeof createTokenFile>
  state: { getAuthState: () => boolean; setAuthState: (isSignedIn: boolean) => void }
  pages: Pick<ShellPages, 'broadcastAuthState'>
  browserSignIn: Pick<ReturnType<typeof createBrowserSignIn>, 'begin' | 'end'>
  openBrowser: (state: string) => Promise<void>
}

export function accountRequests({ tokenFile, state, pages, browserSignIn, openBrowser }: AccountOptions) {
  function announce(isSignedIn: boolean) {
    state.setAuthState(isSignedIn)
    pages.broadcastAuthState(isSignedIn)
  }

  return {
    'auth:store-token': (_sender, token) => {
      announce(true)
      browserSignIn.end()
      return tokenFile.store(token)
    },
    'auth:get-token': () => tokenFile.read(),
    'auth:delete-token': () => {
      tokenFile.remove()
      announce(false)
    },
    'auth:get-state': () => state.getAuthState(),
    'auth:open-browser-login': () => openBrowser(browserSignIn.begin()),
  } satisfies Partial<RequestHandlers>
}
