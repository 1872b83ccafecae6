/*
 * Translates the shell's updater events into store events and installs a downloaded update that
 * the clinician is waiting for. The listeners are in place before the first status is read, so a
 * change in between is not missed.
 */
import type { DesktopBridge } from '@desktop/bridge'
import { UPDATE_FAILURE_REASON } from '@desktop/update-failure'
import { installDesktopUpdate, readUpdaterStatus } from './desktop-update-actions'
import { getDesktopUpdate, tellDesktopUpdate } from './desktop-update-store'

/** Follows the shell's updater, asks it where things stand, then for a check. Ends with the returned function. */
export function watchDesktopUpdates(bridge: DesktopBridge): () => void {
  const listeners = [
    bridge.onUpdaterEvent('updater:checking-for-update', () => tellDesktopUpdate({ type: 'checkStarted' })),
    bridge.onUpdaterEvent('updater:update-available', ({ version }) =>
      tellDesktopUpdate({ type: 'updateFound', version }),
    ),
    bridge.onUpdaterEvent('updater:update-downloaded', ({ version }) => {
      // Has to come before the line below, which reads the new offer from the store.
      tellDesktopUpdate({ type: 'updateDownloaded', version })
      installWhenWaiting()
    }),
    bridge.onUpdaterEvent('updater:update-not-available', () => tellDesktopUpdate({ type: 'updateMissing' })),
    bridge.onUpdaterEvent('updater:error', ({ reason }) => {
      // Read first, because 'updateFailed' sets `install` to null.
      const wasWanted = getDesktopUpdate().install !== null
      tellDesktopUpdate({ type: 'updateFailed', reason })
      if (wasWanted && reason === UPDATE_FAILURE_REASON.READ_ONLY_VOLUME) void offerMove()
    }),
  ]
  void start(bridge)
  return () => {
    for (const stop of listeners) stop()
  }
}

async function start(bridge: DesktopBridge) {
  await readUpdaterStatus()
  // The clinician may have asked before the status showed a finished download, and then no further
  // event has to come.
  installWhenWaiting()
  await bridge.checkForUpdates().catch(() => {})
}

function installWhenWaiting() {
  const { offer, install } = getDesktopUpdate()
  if (offer === 'downloaded' && install === 'waiting') installDesktopUpdate()
}

/** The update cannot be written where this copy lies. */
async function offerMove() {
  // Refreshes `place`, since the move is offered only if the shell says that this copy can be
  // moved.
  await readUpdaterStatus()
  if (getDesktopUpdate().place.canMoveToApplications) tellDesktopUpdate({ type: 'moveOffered' })
}
