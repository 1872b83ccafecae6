import type { AutoUpdater, WebContents } from 'electron'
import type { UpdaterEvents, UpdaterState } from '../shared/bridge-records'
import { classifyUpdateError } from './classify-update-error'
import type { UpdateFeed } from './update-feed'
import { createUpdateInstall, type InstallShell } from './update-install'
import { extractVersion } from './versions'

type UpdatePage = Pick<WebContents, 'isDestroyed' | 'send'>

/** Finds newer versions, has the platform's update client fetch and install them, and tells the pages. */
export interface Updater {
  /** False when no check is under way and none was started. */
  checkForUpdates: (options?: { userInitiated?: boolean }) => boolean
  /** Waits for a recording: nothing happens while one runs or its audio is still on its way. */
  quitAndInstall: () => void
  /** The page hears the current state at once, then every change. */
  registerRenderer: (page: UpdatePage | undefined) => void
  unregisterRenderer: (page: UpdatePage) => void
  /** At launch: warns when the update that this launch should have brought did not land. */
  reportFailedInstall: () => void
  getState: () => UpdaterState
  /** Hears of each change of the state. */
  subscribe: (listener: () => void) => void
  getAvailableVersion: () => string | null
  getSupported: () => boolean
}

interface UpdaterShell extends InstallShell {
  client: Pick<AutoUpdater, 'on' | 'setFeedURL' | 'checkForUpdates' | 'quitAndInstall'>
  /** Null in a build that does not update itself. */
  feed: UpdateFeed | null
  /** The platform's, so that the system's proxy applies as it does for the client. */
  fetch: (url: string, options: { signal: AbortSignal }) => Promise<Response>
  now?: () => number
  /** The installer has just started the application, and is not done yet. */
  isFirstRun?: boolean
}

const ERROR_BACKOFF_MS = 60_000
/** So long the installer may keep everybody else from looking for updates: a check would fail. */
const INSTALLER_BUSY_MS = 10_000
const FEED_TIMEOUT_MS = 10_000
const IN_FLIGHT_STATES: UpdaterState[] = ['checking-for-update', 'update-available', 'update-downloaded']

export function createUpdater({
  feed,
  fetch,
  now = Date.now,
  isFirstRun = false,
  ...shell
}: UpdaterShell): Updater {
  const { client } = shell
  const install = createUpdateInstall(shell)
  const pages = new Set<UpdatePage>()
  const listeners = new Set<() => void>()
  let state: UpdaterState = 'update-not-available'
  let availableVersion: string | null = null
  let lastErrorAt = -Infinity
  let isInstallerBusy = isFirstRun
  let isCheckWaiting = false

  function tell<Channel extends keyof UpdaterEvents>(channel: Channel, payload?: UpdaterEvents[Channel]) {
    for (const page of pages) {
      if (page.isDestroyed()) pages.delete(page)
      else page.send(channel, payload)
    }
  }

  function enter(next: UpdaterState) {
    state = next
    for (const listener of listeners) listener()
  }

  async function publishAvailableVersion() {
    const version = feed && (await readNewestVersion(feed, fetch))
    // The download may have ended meanwhile; it knows its version better.
    if (state !== 'update-available') return
    availableVersion = version
    tell('updater:update-available', { version })
  }

  function listen() {
    client.on('checking-for-update', () => {
      enter('checking-for-update')
      tell('updater:checking-for-update')
    })
    client.on('update-available', () => {
      enter('update-available')
      void publishAvailableVersion()
    })
    client.on('update-not-available', () => {
      enter('update-not-available')
      availableVersion = null
      tell('updater:update-not-available')
    })
    client.on('update-downloaded', (_event, _notes, releaseName) => {
      enter('update-downloaded')
      availableVersion = extractVersion(releaseName) ?? availableVersion
      tell('updater:update-downloaded', { version: availableVersion })
    })
    client.on('error', (error) => {
      enter('error')
      lastErrorAt = now()
      tell('updater:error', { reason: classifyUpdateError(String(error)) })
      void install.abort()
    })
  }

  const isSupported = feed !== null && acceptsFeed(client, feed)
  if (isSupported) listen()
  if (isFirstRun) setTimeout(onInstallerDone, INSTALLER_BUSY_MS)

  function onInstallerDone() {
    isInstallerBusy = false
    if (isCheckWaiting) client.checkForUpdates()
  }

  return {
    checkForUpdates({ userInitiated } = {}) {
      if (!isSupported) return false
      if (IN_FLIGHT_STATES.includes(state)) return true
      if (userInitiated !== true && state === 'error' && now() - lastErrorAt < ERROR_BACKOFF_MS) return false
      if (isInstallerBusy) isCheckWaiting = true
      else client.checkForUpdates()
      return true
    },

    quitAndInstall() {
      void install.quitAndInstall(availableVersion).then((isInstalling) => {
        // The page that asked learns from this that the update still waits.
        if (!isInstalling) tell('updater:update-downloaded', { version: availableVersion })
      })
    },

    registerRenderer(page) {
      if (!page || page.isDestroyed()) return
      pages.add(page)
      if (state !== 'error') page.send(`updater:${state}`, { version: availableVersion })
    },
    unregisterRenderer: (page) => void pages.delete(page),

    reportFailedInstall: () => install.reportFailedInstall(),
    getState: () => state,
    subscribe: (listener) => void listeners.add(listener),
    getAvailableVersion: () => availableVersion,
    getSupported: () => isSupported,
  }
}

/** The client refuses where the platform has no updates of its own. */
function acceptsFeed(client: UpdaterShell['client'], feed: UpdateFeed): boolean {
  try {
    client.setFeedURL(feed.clientOptions)
    return true
  } catch {
    return false
  }
}

/** The client does not tell which version it found. Null when the feed does not either. */
async function readNewestVersion(feed: UpdateFeed, fetch: UpdaterShell['fetch']): Promise<string | null> {
  try {
    const answer = await fetch(feed.releaseListUrl, { signal: AbortSignal.timeout(FEED_TIMEOUT_MS) })
    return answer.ok ? feed.readNewestVersion(await answer.text()) : null
  } catch {
    return null
  }
}
