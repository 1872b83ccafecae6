/** What one release build makes. */
export type Release = {
  version: string
  channel: string
  /** Without a blank or punctuation where a system allows none. */
  scheme: string
  platform: 'darwin' | 'win32'
  arch: 'arm64' | 'x64'
  /** Where installed copies look for updates. */
  updateSite?: string | undefined
}

const isProduction = (channel: string) => channel === 'production'

/**
 * Two channels on one machine keep their settings, sign-in and running copies apart by these names.
 * The installer's identity is never changed: installed copies would not be recognised any more.
 */
export const namesOf = (channel: string) =>
  isProduction(channel)
    ? { application: 'Halvend', bundleId: 'com.ostrelid.app', installer: 'Vendral' }
    : { application: 'Halvend (Dev)', bundleId: 'com.ostrelid.app.dev', installer: 'VendralDev' }

/** The folder of the update site that the running application looks into. */
export const feedPath = ({ platform, arch }: Pick<Release, 'platform' | 'arch'>) =>
  `updates/${platform}/${arch}`
