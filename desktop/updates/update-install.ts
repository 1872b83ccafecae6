import type { App, AutoUpdater, MessageBoxOptions } from 'electron'
import type { Ask } from '../questions/questions'
import { updateQuestion } from '../quitting/leave-questions'
import type { Leaving } from '../quitting/leaving'
import type { DeviceSettings } from '../shared/bridge-records'
import { isVersionBelow } from './versions'

/**
 * The platform swaps the application after it has quit, where no failure can be shown. So the version that is to
 * come is noted before, and the next launch looks whether it came.
 */

export interface InstallShell {
  app: Pick<App, 'name' | 'getVersion'>
  client: Pick<AutoUpdater, 'quitAndInstall'>
  ask: Ask
  settings: {
    getSettings: () => Pick<DeviceSettings, 'pendingUpdateVersion'>
    setPendingUpdateVersion: (version: string | null) => void
  }
  lifecycle: { markAppQuitting: () => void; relaunchApp: () => void }
  leaving: Pick<Leaving, 'mayLeave'>
  canMoveToApplications: () => boolean
}

export function createUpdateInstall({
  app,
  client,
  ask,
  settings,
  lifecycle,
  leaving,
  canMoveToApplications,
}: InstallShell) {
  let isInstalling = false

  const describeFailure = (type: 'error' | 'warning', state: string): MessageBoxOptions => ({
    type,
    title: 'Update failed',
    message: 'The update could not be installed.',
    detail: `${app.name} ${state}. ${
      canMoveToApplications()
        ? `Move ${app.name} to your Applications folder, open it from there and update again.`
        : 'Try updating again from the update banner.'
    }`,
  })

  return {
    /** False when it has to wait for a recording, or for what was typed. */
    async quitAndInstall(version: string | null): Promise<boolean> {
      const wayOut = { topic: 'update', describe: updateQuestion, keepsPausedSession: true } as const
      // Somebody may press twice.
      if (isInstalling || !(await leaving.mayLeave(wayOut)) || isInstalling) return isInstalling
      isInstalling = true
      settings.setPendingUpdateVersion(version)
      // The client closes every window before the application hears that it quits.
      lifecycle.markAppQuitting()
      client.quitAndInstall()
      return true
    },

    /** The client failed. When it was installing, every window is closed already: start again on this version. */
    async abort() {
      if (!isInstalling) return
      isInstalling = false
      settings.setPendingUpdateVersion(null)
      await ask('failed update', describeFailure('error', 'will restart on the current version'))
      lifecycle.relaunchApp()
    },

    reportFailedInstall() {
      const { pendingUpdateVersion } = settings.getSettings()
      if (typeof pendingUpdateVersion !== 'string') return
      settings.setPendingUpdateVersion(null)
      const version = app.getVersion()
      if (!isVersionBelow(version, pendingUpdateVersion)) return
      void ask('failed update', describeFailure('warning', `is still on version ${version}`))
    },
  }
}
