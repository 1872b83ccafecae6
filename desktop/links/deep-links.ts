import type { BrowserWindow } from 'electron'
import type { PickedDriveFiles } from '../shared/bridge-records'
import { parseDeepLink } from './parse-deep-link'

/** What a page can claim later, in the order in which a page that has just loaded gets it. */
interface Deliveries {
  'auth:deep-link-code': string
  'calendar:claim': string
  'connector:claim': { connector: string; state: string }
  'connector:drive-picked': PickedDriveFiles
}
const CHANNELS = [
  'auth:deep-link-code',
  'calendar:claim',
  'connector:claim',
  'connector:drive-picked',
] as const satisfies (keyof Deliveries)[]

type MainWindow = Pick<BrowserWindow, 'isDestroyed'> & {
  webContents: Pick<BrowserWindow['webContents'], 'isLoading' | 'send'>
}

interface DeepLinksOptions {
  scheme: string
  /** What only the answer to a sign-in that this application asked for carries. */
  signInState: string
  getMainWindow: () => MainWindow | null
  focusMainWindow: () => void
}

export type DeepLinks = ReturnType<typeof createDeepLinks>

/** Takes the links with which web pages end their part of a flow, and hands what they carry to the main window's page. */
export function createDeepLinks({ scheme, signInState, getMainWindow, focusMainWindow }: DeepLinksOptions) {
  /** What came before the page could take it: the newest of each kind. */
  const waiting: Partial<Deliveries> = {}

  function liveWindow() {
    const window = getMainWindow()
    return window?.isDestroyed() ? null : window
  }

  function readyPage() {
    const page = liveWindow()?.webContents
    return page?.isLoading() ? null : page
  }

  function deliver<Channel extends keyof Deliveries>(channel: Channel, value: Deliveries[Channel]) {
    const page = readyPage()
    if (page) page.send(channel, value)
    else waiting[channel] = value
  }

  return {
    handleDeepLink: (source: string | string[]) => {
      const link = parseDeepLink(source, scheme)
      if (!link) return
      focusMainWindow()
      if (link.kind === 'auth' && link.state === signInState) deliver('auth:deep-link-code', link.code)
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
      const page = liveWindow()?.webContents
      if (!page) return
      for (const channel of CHANNELS) {
        const value = waiting[channel]
        if (value === undefined) continue
        delete waiting[channel]
        page.send(channel, value)
      }
    },
  }
}
