import type { MenuItemConstructorOptions } from 'electron'
import type { UpdaterState } from '../shared/bridge-records'
import type { Updater } from '../updates/updater'

export type MenuUpdater = Pick<Updater, 'getSupported' | 'getState' | 'checkForUpdates' | 'quitAndInstall'>

const LABELS: Record<UpdaterState, string> = {
  'checking-for-update': 'Checking for Updates',
  'update-available': 'Updating...',
  'update-downloaded': 'Restart to Update',
  'update-not-available': 'Check for Updates',
  error: 'Check for Updates',
}

/** None in an application that cannot update itself. */
export function buildUpdateItems(updater: MenuUpdater): MenuItemConstructorOptions[] {
  if (!updater.getSupported()) return []
  const state = updater.getState()
  const isBusy = state === 'checking-for-update' || state === 'update-available'
  const act = () =>
    state === 'update-downloaded' ? updater.quitAndInstall() : void updater.checkForUpdates()
  return [{ label: LABELS[state], enabled: !isBusy, click: act }]
}
