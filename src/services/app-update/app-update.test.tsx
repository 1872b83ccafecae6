/*
 * Runs the real desktop update hooks, store and actions against a faked shell and a faked backend.
 * `openWindow` mounts the hooks; after that a test plays both sides, calling the returned actions
 * as the clinician would and sending updater events with `hear`. Results are read from the hook's
 * state and from `calls`, the ordered list of checks and installs asked of the shell. The fakes
 * read `status` and `isMinimumHigher` at the moment they answer, so a test sets them before it
 * opens the window.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { toast } from 'sonner'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { standIn } from '@/config/testing/stand-in'
import { useLiveVisitStore } from '@/services/live-session'
import type { DesktopBridge } from '@desktop/bridge'
import type { UpdaterEvents, UpdaterStatus } from '@desktop/bridge-records'
import { INITIAL_DESKTOP_UPDATE } from './desktop-update'
import { useDesktopUpdateStore } from './desktop-update-store'
import { useDesktopAppUpdate, useDesktopUpdateWork } from './index'

/**
 * Taken while the module loads, before a test can put a visit in progress, so that `afterEach` has
 * an untouched state to go back to.
 */
const CLEAN_LIVE_VISIT = useLiveVisitStore.getState()

let calls: string[]
let listeners: Partial<Record<keyof UpdaterEvents, (value: never) => void>>
let status: UpdaterStatus
let isMinimumHigher: boolean

beforeEach(() => {
  calls = []
  listeners = {}
  isMinimumHigher = false
  status = {
    state: 'update-not-available',
    version: null,
    canMoveToApplications: false,
    moveRecommended: false,
    hasInstalledCopy: false,
  }
  window.desktopBridge = standIn<DesktopBridge>({
    getAppVersion: () => Promise.resolve('2.3.1'),
    getUpdaterStatus: () => Promise.resolve(status),
    checkForUpdates: (options?: object) => {
      // The options tell the two kinds of check apart: the one at start passes none and is noted
      // as 'check', the one behind `onUpdateNow` passes `userInitiated` and is noted as 'check
      // now'.
      calls.push(options ? 'check now' : 'check')
      return Promise.resolve(true)
    },
    quitAndInstall: () => void calls.push('install'),
    moveToApplications: () => Promise.resolve('recording_at_risk'),
    onUpdaterEvent: (channel: keyof UpdaterEvents, listener: (value: never) => void) => {
      // Keeps one listener for a channel, which is enough because `watchDesktopUpdates` subscribes
      // once to each.
      listeners[channel] = listener
      return () => {}
    },
  })
  fakeBackend(() => ({
    data: isMinimumHigher
      ? { status: 'update_required', minimumVersion: '2.4.0' }
      : { status: 'up_to_date', minimumVersion: '2.0.0' },
  }))
})

afterEach(() => {
  delete window.desktopBridge
  localStorage.removeItem('app-update-storage')
  // The `true` replaces the whole state instead of merging into it, so nothing a test added
  // survives.
  useDesktopUpdateStore.setState(INITIAL_DESKTOP_UPDATE, true)
  useLiveVisitStore.setState(CLEAN_LIVE_VISIT, true)
  queryClient.clear()
})

/** The shell's updater tells something. */
function hear<Channel extends keyof UpdaterEvents>(channel: Channel, value: UpdaterEvents[Channel]) {
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- each listener takes its channel's value
  listeners[channel]?.(value as never)
}

async function openWindow() {
  const { result } = await renderHook(() => {
    useDesktopUpdateWork()
    return useDesktopAppUpdate()
  }, inApp)
  // Until the backend's answer is there, a required update would still look like an optional one.
  await vi.waitFor(() => expect(result.current.minimumVersion).not.toBeNull())
  // The check at start comes after the first status was read, so seeing it means that `status` has
  // reached the store. Emptying the list afterwards leaves a test with just the calls it caused.
  await vi.waitFor(() => expect(calls).toEqual(['check']))
  calls = []
  return result
}

const record = () => useLiveVisitStore.setState({ visitId: 1, visitStatus: 'in_progress' })

test('Update now installs the update once it is downloaded', async () => {
  const update = await openWindow()
  hear('updater:update-available', { version: '2.4.0' })
  await vi.waitFor(() =>
    expect(update.current).toMatchObject({ level: 'recommended', availableVersion: '2.4.0' }),
  )
  update.current.actions.onUpdateNow()
  await vi.waitFor(() => expect(calls).toEqual(['check now']))
  hear('updater:update-downloaded', { version: '2.4.0' })
  // Needs no waiting: the listener stores the download, finds `install` at 'waiting' and calls
  // `quitAndInstall`, all within `hear`.
  expect(calls).toEqual(['check now', 'install'])
  await vi.waitFor(() => expect(update.current.isInstalling).toBe(true))

  // The shell has a reason to wait that this page doesn't know.
  hear('updater:update-downloaded', { version: '2.4.0' })
  // `install` was 'asked' and not 'waiting', so the second event sets it to null. That ends the
  // installing state and keeps `quitAndInstall` from being called again.
  await vi.waitFor(() => expect(update.current.isInstalling).toBe(false))
  expect(calls).toEqual(['check now', 'install'])
})

test('a session that began during the download is not interrupted, and neither is a running one', async () => {
  const update = await openWindow()
  hear('updater:update-available', { version: '2.4.0' })
  update.current.actions.onUpdateNow()
  record()
  // The wish was made before the visit began, so the install is stopped at the last moment and the
  // wish is dropped. The offer itself stays, which is why `hasUpdate` is still true.
  hear('updater:update-downloaded', { version: '2.4.0' })
  update.current.actions.onUpdateNow()
  update.current.actions.onMoveToApplications()
  await vi.waitFor(() => expect(update.current).toMatchObject({ isInstalling: false, hasUpdate: true }))
  expect(calls).toEqual(['check now'])
})

test('where no update can be written, moving the application is offered instead', async () => {
  // Although the update is downloaded, `moveRecommended` is looked at first, so `onUpdateNow`
  // opens the move offer and neither checks nor installs.
  status = { ...status, state: 'update-downloaded', canMoveToApplications: true, moveRecommended: true }
  const update = await openWindow()
  update.current.actions.onUpdateNow()
  await vi.waitFor(() =>
    expect(update.current.moveToApplications).toEqual({ outcome: null, isMoving: false }),
  )
  update.current.actions.onMoveToApplications()
  await vi.waitFor(() =>
    expect(update.current.moveToApplications).toEqual({ outcome: 'session_in_progress', isMoving: false }),
  )
  expect(calls).toEqual([])
})

test('looking for updates ends at once when one is downloaded', async () => {
  status = { ...status, state: 'update-downloaded', version: '2.4.0' }
  const update = await openWindow()
  update.current.actions.onCheckForUpdates()
  // Set before the first await of the action. The fake sends no event afterwards, so only the
  // status read at the end of the check can clear it.
  expect(useDesktopUpdateStore.getState().isChecking).toBe(true)
  await vi.waitFor(() =>
    expect(update.current).toMatchObject({ isChecking: false, availableVersion: '2.4.0' }),
  )
})

test('a dismissed version stays away, the next one does not', async () => {
  const update = await openWindow()
  hear('updater:update-downloaded', { version: '2.4.0' })
  await vi.waitFor(() => expect(update.current.level).toBe('recommended'))
  update.current.actions.onDismissRecommended()
  await vi.waitFor(() => expect(update.current.level).toBe('up_to_date'))
  // The dismissal is compared with the exact version: 2.4.0 was waved away, 2.5.0 differs from it
  // and is offered again.
  hear('updater:update-downloaded', { version: '2.5.0' })
  await vi.waitFor(() => expect(update.current.level).toBe('recommended'))
})

test('a recommended update that fails is told once to whoever asked for it, and else to nobody', async () => {
  const tell = vi.spyOn(toast, 'error')
  const update = await openWindow()
  hear('updater:update-available', { version: '2.4.0' })
  hear('updater:error', { reason: 'network' })
  await vi.waitFor(() => expect(update.current.failure).not.toBeNull())
  // The first error came without a request and stays silent. Now the wish hides that failure while
  // it is pending; the same error then ends the wish, shows the old failure again under its old
  // id, and this time the clinician is told.
  update.current.actions.onUpdateNow()
  await vi.waitFor(() => expect(update.current.isInstalling).toBe(true))
  expect(tell).not.toHaveBeenCalled()
  hear('updater:error', { reason: 'network' })
  await vi.waitFor(() => expect(tell).toHaveBeenCalledExactlyOnceWith("We couldn't install the update"))
})

test('an update that is required but missing is a failure that can be tried again', async () => {
  isMinimumHigher = true
  const update = await openWindow()
  // The level is 'required' although the shell has offered nothing. The missing update becomes a
  // failure only once it was asked for.
  expect(update.current).toMatchObject({ level: 'required', failure: null })
  update.current.actions.onUpdateNow()
  hear('updater:update-not-available', undefined)
  await vi.waitFor(() => expect(update.current.failure).toEqual({ kind: 'not_available', canRetry: true }))
})
