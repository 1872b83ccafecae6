import { contextBridge, ipcRenderer } from 'electron'
import { createBridge } from './bridge/create-bridge'
import { isBridgeAllowed } from './windows/page-address'

// Runs in every page before the page's own code. The main window may leave for another one, which gets nothing here.
if (isBridgeAllowed(location.href, process.argv)) {
  contextBridge.exposeInMainWorld('IS_DESKTOP_APP', true)
  contextBridge.exposeInMainWorld('PLATFORM', process.platform)
  contextBridge.exposeInMainWorld('desktopBridge', createBridge(ipcRenderer))
}
