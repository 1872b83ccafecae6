import type { App, AutoUpdater, MessageBoxOptions } from 'electron'
import type { Ask } from '../questions/questions'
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
  session: {
    getSessionMode: () => string
    isAudioUploadPending: () => boolean
    isTypedTextPending: () => boolean
  }
  canMoveToApplications: () => boolean
}

/** For the menus, whose item cannot say it. */
const UPDATE_HELD: MessageBoxOptions = {
  type: 'info',
  title: 'Update available',
  message: 'The update is ready to install.',
  detail: "Available once your session ends, so you don't lose any information.",
}

const UPDATE = 1
/** The update may be a required one, and the words such that nobody will ever take them: the person decides. */
const LOSES_TYPED_TEXT: MessageBoxOptions = {
  type: 'warning',
  title: 'Update available',
  message: 'Some of your changes are not saved yet.',
  detail: 'Updating now loses them.',
  buttons: ['Cancel', 'Update'],
  cancelId: 0,
  defaultId: 0,
}

export function createUpdateInstall({
  app,
  client,
  ask,
  settings,
  lifecycle,
  session,
  canMoveToApplications,
}: InstallShell) {
  let isInstalling = false

  /** A paused session is safe with the backend; one that starts or records lives in the page, as does its audio. */
  const wouldLoseRecording = () =>
    ['starting', 'active'].includes(session.getSessionMode()) || session.isAudioUploadPending()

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
      if (isInstalling) return true
      const losesText = !wouldLoseRecording() && session.isTypedTextPending()
      if (losesText && (await ask('update', LOSES_TYPED_TEXT)) !== UPDATE) return false
      // A session may have begun while the question stood open.
      if (wouldLoseRecording()) {
        void ask('held update', UPDATE_HELD)
        return false
      }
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
