import { resolve } from 'node:path'
import { app } from 'electron'
import { findStarter } from '../start-up/install-folder'

export const getDeepLinkScheme = () => process.env['DEEP_LINK_SCHEME'] ?? 'halvend-dev'

/** A packaged macOS application also declares the scheme in its properties. */
export function registerDeepLinkProtocol(scheme: string) {
  const script = process.argv[1]
  // An unpackaged run is the platform's own program, which has to be told what to start.
  if (process.defaultApp && script !== undefined)
    app.setAsDefaultProtocolClient(scheme, process.execPath, [resolve(script)])
  else app.setAsDefaultProtocolClient(scheme, findStarter())
}
