import { existsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { LaunchKind } from '../shared/bridge-records'

const MARKER = 'first-opened'
/** Releases without the marker left these behind. */
const SIGNS_OF_EARLIER_LAUNCH = [MARKER, 'Local Storage', 'auth.token']

let launchKind: LaunchKind | null = null

/** Before the first page loads: the page's storage would count as a sign of an earlier launch. */
export function recordLaunch(userDataFolder: string) {
  const has = (name: string) => existsSync(join(userDataFolder, name))
  launchKind = SIGNS_OF_EARLIER_LAUNCH.some(has) ? 'opened' : 'first_opened'
  if (has(MARKER)) return
  try {
    writeFileSync(join(userDataFolder, MARKER), new Date().toISOString())
  } catch {
    // The next launch will count as the first again.
  }
}

/** Once for each launch, so that a reloaded page does not report it again. */
export function consumeLaunchKind(): LaunchKind | null {
  const kind = launchKind
  launchKind = null
  return kind
}
