/** Tells a window's bridge script which server the pages come from, when they are not the packaged files. */
const PAGE_SERVER = '--page-server='

export const pageServerArguments = (serverUrl: string | undefined) =>
  serverUrl ? [`${PAGE_SERVER}${new URL(serverUrl).origin}`] : []

/** No site can lead a window to a local file, so those are the application's own. */
export const isBridgeAllowed = (page: Pick<Location, 'protocol' | 'origin'>, processArguments: string[]) =>
  page.protocol === 'file:' || processArguments.includes(`${PAGE_SERVER}${page.origin}`)
