import { EventEmitter } from 'node:events'
import type { AutoUpdater } from 'electron'
import { beforeEach, expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import { getUpdateFeed } from './update-feed'
import { createUpdater } from './updater'

const MINUTE_MS = 60_000

/**
 * An application on version 2.3.1 whose feed offers 2.4.0. `updatesAnyway` answers the question whether typed words may
 * be lost, and `laterMode` is what the session does by then.
 */
function startShell({
  mode = 'idle',
  isUploading = false,
  hasTypedText = false,
  updatesAnyway = false,
  laterMode = undefined as string | undefined,
  pending = null as string | null,
  isFirstRun = false,
} = {}) {
  const calls: string[] = []
  const sent: unknown[] = []
  const dialogs: (string | undefined)[] = []
  const shell = {
    mode,
    isUploading,
    hasTypedText,
    pending,
    now: 0,
    releaseList: '{"currentRelease":"2.4.0"}',
  }
  const client = Object.assign(new EventEmitter(), {
    setFeedURL: () => {},
    checkForUpdates: () => void calls.push('check'),
    quitAndInstall: () => void calls.push('install'),
  })
  const updater = createUpdater({
    client: standIn<AutoUpdater>(client),
    feed: getUpdateFeed(
      { platform: 'darwin', arch: 'arm64', env: {} },
      { getVersion: () => '2.3.1', isPackaged: false },
    ),
    fetch: () => Promise.resolve(new Response(shell.releaseList)),
    now: () => shell.now,
    app: { name: 'Halvend', getVersion: () => '2.3.1' },
    async ask(_topic, { detail }) {
      dialogs.push(detail)
      shell.mode = laterMode ?? mode
      return Number(updatesAnyway)
    },
    settings: {
      getSettings: () => ({ pendingUpdateVersion: shell.pending }),
      setPendingUpdateVersion: (version) => {
        shell.pending = version
      },
    },
    lifecycle: {
      markAppQuitting: () => void calls.push('quitting'),
      relaunchApp: () => void calls.push('relaunch'),
    },
    session: {
      getSessionMode: () => shell.mode,
      isAudioUploadPending: () => shell.isUploading,
      isTypedTextPending: () => shell.hasTypedText,
    },
    canMoveToApplications: () => false,
    isFirstRun,
  })
  const page = {
    isDestroyed: () => false,
    send: (channel: string, payload: unknown) => void sent.push([channel, payload]),
  }
  updater.registerRenderer(page)
  sent.length = 0
  const download = (releaseName: string) => client.emit('update-downloaded', {}, '', releaseName)
  return { updater, client, download, shell, page, calls, sent, dialogs }
}

let it: ReturnType<typeof startShell>
beforeEach(() => {
  it = startShell()
})

test('an update is announced with the version of the feed, then with that of its release', async () => {
  it.client.emit('checking-for-update')
  it.client.emit('update-available')
  await vi.waitFor(() => expect(it.sent).toHaveLength(2))
  it.download('Halvend 2.4.1')
  expect(it.sent).toEqual([
    ['updater:checking-for-update', undefined],
    ['updater:update-available', { version: '2.4.0' }],
    ['updater:update-downloaded', { version: '2.4.1' }],
  ])
  expect(it.updater.checkForUpdates()).toBe(true)
  expect(it.calls).toEqual([])
})

test('a download that ends before the feed answers is not announced as new again', async () => {
  it.client.emit('update-available')
  it.download('Halvend 2.4.1')
  await new Promise((resolve) => void setTimeout(resolve))
  expect(it.sent).toEqual([['updater:update-downloaded', { version: '2.4.1' }]])
})

test('right after the installation, checks wait for the installer and are one', () => {
  vi.useFakeTimers()
  const { updater, calls } = startShell({ isFirstRun: true })
  expect([updater.checkForUpdates(), updater.checkForUpdates({ userInitiated: true }), calls]).toEqual([
    true,
    true,
    [],
  ])
  vi.advanceTimersByTime(10_000)
  vi.useRealTimers()
  expect(calls).toEqual(['check'])
})

test('after an error only the clinician checks again at once', () => {
  it.client.emit('error', new Error('The request timed out.'))
  expect(it.sent).toEqual([['updater:error', { reason: 'network' }]])
  it.shell.now = MINUTE_MS - 1
  expect(it.updater.checkForUpdates()).toBe(false)
  expect(it.updater.checkForUpdates({ userInitiated: true })).toBe(true)
  it.shell.now = MINUTE_MS
  expect(it.updater.checkForUpdates()).toBe(true)
  expect(it.calls).toEqual(['check', 'check'])
})

test.each([
  { mode: 'idle', isUploading: false, isInstalled: true },
  { mode: 'paused', isUploading: false, isInstalled: true },
  { mode: 'starting', isUploading: false, isInstalled: false },
  { mode: 'active', isUploading: false, isInstalled: false },
  { mode: 'idle', isUploading: true, isInstalled: false },
])('$mode, audio on its way: $isUploading; installs: $isInstalled', async ({ isInstalled, ...session }) => {
  const { updater, download, calls, sent, shell, dialogs } = startShell(session)
  download('Halvend 2.4.0')
  sent.length = 0
  updater.quitAndInstall()
  expect(calls).toEqual(isInstalled ? ['quitting', 'install'] : [])
  expect(shell.pending).toBe(isInstalled ? '2.4.0' : null)
  expect(dialogs).toHaveLength(isInstalled ? 0 : 1)
  await vi.waitFor(() =>
    expect(sent).toEqual(isInstalled ? [] : [['updater:update-downloaded', { version: '2.4.0' }]]),
  )
})

test.each([
  { updatesAnyway: false, laterMode: 'idle', installs: [], asked: 1 },
  { updatesAnyway: true, laterMode: 'idle', installs: ['quitting', 'install'], asked: 1 },
  { updatesAnyway: true, laterMode: 'active', installs: [], asked: 2 },
])(
  'words that nobody could take: the person decides ($updatesAnyway), unless the session is $laterMode by then',
  async ({ installs, asked, ...answer }) => {
    const { updater, download, calls, dialogs } = startShell({ hasTypedText: true, ...answer })
    download('Halvend 2.4.0')
    updater.quitAndInstall()
    await vi.waitFor(() => expect([calls, dialogs.length]).toEqual([installs, asked]))
    expect(dialogs[0]).toBe('Updating now loses them.')
  },
)

test('an install that fails on the way says so and starts this version again', async () => {
  it.download('Halvend 2.4.0')
  it.updater.quitAndInstall()
  it.updater.quitAndInstall()
  it.client.emit('error', new Error('Code signature did not match'))
  await vi.waitFor(() => expect(it.calls).toEqual(['quitting', 'install', 'relaunch']))
  expect(it.shell.pending).toBeNull()
  expect(it.dialogs).toEqual([
    'Halvend will restart on the current version. Try updating again from the update banner.',
  ])
})

test.each([
  { pending: '2.10.0', warnings: 1 },
  { pending: '2.3.1', warnings: 0 },
  { pending: null, warnings: 0 },
])('the launch after an install of $pending warns $warnings times', ({ pending, warnings }) => {
  const { updater, dialogs, shell } = startShell({ pending })
  updater.reportFailedInstall()
  updater.reportFailedInstall()
  expect(dialogs).toHaveLength(warnings)
  expect(shell.pending).toBeNull()
})

test('a page that comes later hears where things stand, but not of an old error', () => {
  it.download('Halvend 2.4.0')
  it.sent.length = 0
  it.updater.registerRenderer(it.page)
  it.client.emit('error', new Error('offline'))
  it.updater.registerRenderer(it.page)
  expect(it.sent).toEqual([
    ['updater:update-downloaded', { version: '2.4.0' }],
    ['updater:error', { reason: 'network' }],
  ])
})
