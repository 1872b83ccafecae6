import type { WebContents } from 'electron'
import type { Events } from '../bridge/channels'
import type { Send } from '../bridge/send-to-page'
import { parseDeepLink } from './parse-deep-link'

/** What a page can claim later, in the order in which a page that has just loaded gets it. */
const CHANNELS = [
  'auth:deep-link-code',
  'calendar:claim',
  'connector:claim',
  'connector:drive-picked',
] as const satisfies (keyof Events)[]
type Channel = (typeof CHANNELS)[number]

interface MainWindow {
  webContents: Pick<WebContents, 'isLoadingMainFrame'> & { send: Send }
}

interface DeepLinksOptions {
  scheme: string
  /** Whether this application sent somebody to the browser with that state to sign in. */
  wasSignInBegun: (state: string | null) => boolean
  /** Asks whether another sign-in is wanted. */
  confirmSignIn: () => Promise<boolean>
  getMainWindow: () => MainWindow | null
  focusMainWindow: () => void
}

export type DeepLinks = ReturnType<typeof createDeepLinks>

/** Takes the links with which web pages end their part of a flow, and hands what they carry to the main window's page. */
export function createDeepLinks({
  scheme,
  wasSignInBegun,
  confirmSignIn,
  getMainWindow,
  focusMainWindow,
}: DeepLinksOptions) {
  /** What came before the page could take it: the newest of each kind. */
  const waiting = new Map<Channel, (page: { send: Send }) => void>()

  function readyPage() {
    const page = getMainWindow()?.webContents
    return page?.isLoadingMainFrame() ? null : page
  }

  function deliver<Name extends Channel>(channel: Name, ...value: Events[Name]) {
    const tell = (page: { send: Send }) => page.send(channel, ...value)
    const page = readyPage()
    if (page) tell(page)
    else waiting.set(channel, tell)
  }

  async function takeSignIn(code: string, state: string | null) {
    if (wasSignInBegun(state) || (await confirmSignIn())) deliver('auth:deep-link-code', code)
  }

  return {
    handleDeepLink: (source: string | string[]) => {
      const link = parseDeepLink(source, scheme)
      if (!link) return
      focusMainWindow()
      if (link.kind === 'auth') void takeSignIn(link.code, link.state)
      if (link.kind === 'connector')
        deliver('connector:claim', { connector: link.connector, state: link.state })
      if (link.kind === 'drive_picker')
        deliver('connector:drive-picked', { requestId: link.requestId, files: link.files })
      if (link.kind !== 'calendar') return
      if (link.claim !== null) deliver('calendar:claim', link.claim)
      // Nothing to claim: a page that is still loading reads the connection by itself.
      else readyPage()?.send('calendar:connected')
    },

    /** The main window's page has loaded. */
    flushPending: () => {
      const page = getMainWindow()?.webContents
      if (!page) return
      for (const channel of CHANNELS) {
        waiting.get(channel)?.(page)
        waiting.delete(channel)
      }
    },
  }
}
