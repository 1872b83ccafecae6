import { EventEmitter } from 'node:events'
import type { Session } from 'electron'
import type { StandsFor } from './stands-for.ts'

/** All windows share the browser's one storage; what the shell allows its pages there is allowed anyway. */
class SharedSession extends EventEmitter implements StandsFor<Session> {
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
