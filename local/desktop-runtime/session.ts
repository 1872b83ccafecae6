import { EventEmitter } from 'node:events'

/** All windows share the browser's one storage; what the shell allows its pages there is allowed anyway. */
class SharedSession extends EventEmitter {
  setPermissionRequestHandler = () => {}
  setPermissionCheckHandler = () => {}
  setDevicePermissionHandler = () => {}
  setDisplayMediaRequestHandler = () => {}
  setSpellCheckerLanguages = () => {}
  flushStorageData = () => {}
  readonly webRequest = {
    onBeforeSendHeaders: () => {},
    onHeadersReceived: () => {},
    onBeforeRequest: () => {},
  }
}

const defaultSession = new SharedSession()

export const session = { defaultSession, fromPartition: () => defaultSession }
