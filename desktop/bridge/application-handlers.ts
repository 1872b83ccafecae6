import type { LaunchKind } from '../shared/bridge-records'
import type { Updater } from '../updates/updater'
import type { ApplicationsFolder } from '../applications-folder/applications-folder'
import type { RequestHandlers } from './handlers'
import type { ShellPages } from './shell-pages'

export interface ApplicationOptions {
  pages: ShellPages
  updater: Pick<Updater, 'checkForUpdates' | 'quitAndInstall' | 'getState' | 'getAvailableVersion'>
  applicationsFolder: ApplicationsFolder
  getVersion: () => string
  consumeLaunchKind: () => LaunchKind | null
}

export const applicationRequests = ({
  pages,
  updater,
  applicationsFolder,
  getVersion,
  consumeLaunchKind,
}: ApplicationOptions) =>
  ({
    'app:get-version': getVersion,
    'app:consume-launch-kind': consumeLaunchKind,

    'app:move-to-applications': (sender) =>
      pages.isFromMainWindow(sender) ? applicationsFolder.moveToApplications() : 'failed',
    'app:quit-copy-outside-applications': (sender) =>
      pages.isFromMainWindow(sender) && applicationsFolder.quitCopyOutsideApplications(),

    // Only in the main window is there a button for it.
    'updater:check-for-updates': (sender, options) =>
      updater.checkForUpdates({
        userInitiated: options?.userInitiated === true && pages.isFromMainWindow(sender),
      }),
    'updater:get-status': () => ({
      state: updater.getState(),
      version: updater.getAvailableVersion(),
      ...applicationsFolder.getApplicationsFolderStatus(),
    }),
  }) satisfies Partial<RequestHandlers>
