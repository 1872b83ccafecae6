import type { App, FeedURLOptions } from 'electron'
import { isSafeUpdateSite } from './update-site'
import { extractVersion } from './versions'

/** Where this build finds its newer ones: a folder for each system and processor, with a list of releases. */
export interface UpdateFeed {
  /** How the platform's update client is pointed at it. */
  clientOptions: FeedURLOptions
  releaseListUrl: string
  /** Null when the list names no release. May throw on a damaged list. */
  readNewestVersion: (releaseList: string) => string | null
}

type Host = Pick<NodeJS.Process, 'platform' | 'arch' | 'env'>

const DISTRIBUTIONS_WITH_UPDATES = ['mac', 'win']
const LOCAL_UPDATE_SITE = 'http://localhost:4100'

/** Null for a build that does not update itself. */
export function getUpdateFeed(
  { platform, arch, env }: Host,
  app: Pick<App, 'getVersion' | 'isPackaged'>,
): UpdateFeed | null {
  const isDevelopment = env['NODE_ENV'] === 'development'
  if (isDevelopment || !DISTRIBUTIONS_WITH_UPDATES.includes(env['BUILD_TARGET'] ?? 'mac')) return null
  // An installed copy must not take its next version from whatever listens on the person's computer.
  const site = env['UPDATE_SITE_URL'] ?? (app.isPackaged ? null : LOCAL_UPDATE_SITE)
  if (!site || !isSafeUpdateSite(site)) return null

  const folder = `${site}/updates/${platform}/${arch}`
  const headers = { 'User-Agent': `HalvendScribe/${app.getVersion()} (${platform}: ${arch})` }
  if (platform === 'darwin') {
    const url = `${folder}/RELEASES.json`
    return {
      clientOptions: { url, headers, serverType: 'json' },
      releaseListUrl: url,
      readNewestVersion: readCurrentRelease,
    }
  }
  return {
    clientOptions: { url: folder, headers },
    releaseListUrl: `${folder}/RELEASES`,
    readNewestVersion: readLastFullPackage,
  }
}

function readCurrentRelease(releaseList: string): string | null {
  const list: { currentRelease?: unknown } | null = JSON.parse(releaseList)
  return extractVersion(list?.currentRelease)
}

/** Every release adds its packages at the end; those without "full" only hold what changed. */
const readLastFullPackage = (releaseList: string): string | null =>
  [...releaseList.matchAll(/-(\d+\.\d+\.\d+)-full\.nupkg/g)].at(-1)?.[1] ?? null
