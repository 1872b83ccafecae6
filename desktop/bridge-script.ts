import { contextBridge, ipcRenderer } from 'electron'
import { createBridge } from './bridge/create-bridge'

// Runs in every page before the page's own code.
contextBridge.exposeInMainWorld('IS_DESKTOP_APP', true)
contextBridge.exposeInMainWorld('PLATFORM', process.platform)
contextBridge.exposeInMainWorld('desktopBridge', createBridge(ipcRenderer))
