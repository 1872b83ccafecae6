import { isWebAddress } from '../../../desktop/windows/page-address.ts'
import type { Release } from './release.ts'

/** Each channel's links, and the settings that its pages are built with. */
export const CHANNELS: Record<string, { scheme: string; pages: string }> = {
  production: { scheme: 'halvend', pages: 'production' },
  staging: { scheme: 'halvend-stage', pages: 'staging' },
  develop: { scheme: 'halvend-dev', pages: 'development' },
}

/** Addresses come from the deployment, as environment variables of the same names. */
const ADDRESSES = ['WEB_LOGIN_URL', 'SUPPORT_URL']

/** Installed Macs refuse an update that is signed otherwise than they are, and new ones open only what was notarized. */
const MAC_CREDENTIALS = ['MAC_SIGNING_IDENTITY', 'MAC_NOTARY_PROFILE']

/**
 * Without its addresses an installed copy would lead to the developer's own machine. One that is published without an
 * update site could never be replaced by a newer one.
 */
export function findMissingSettings(
  { channel, platform }: { channel: string; platform: string },
  isPublished: boolean,
  environment: NodeJS.ProcessEnv,
): string[] {
  const addresses = channel === 'develop' ? [] : ADDRESSES
  const places = isPublished ? ['UPDATE_SITE_URL', 'UPDATE_BUCKET'] : []
  const credentials = isPublished && platform === 'darwin' ? MAC_CREDENTIALS : []
  return [
    ...addresses.filter((name) => !isWebAddress(environment[name] ?? '')),
    ...[...places, ...credentials].filter((name) => !environment[name]),
  ]
}

/** What the shell reads before anything else. */
export function environmentFile(release: Release, environment: NodeJS.ProcessEnv): string {
  const settings: Record<string, string | undefined> = {
    APP_CHANNEL: release.channel,
    DEEP_LINK_SCHEME: release.scheme,
    BUILD_TARGET: release.platform === 'darwin' ? 'mac' : 'win',
    UPDATE_SITE_URL: release.updateSite,
    ...Object.fromEntries(ADDRESSES.map((name) => [name, environment[name]])),
  }
  // Without quotes, an address would end at its #.
  const lines = Object.entries(settings).flatMap(([name, value]) => (value ? [`${name}="${value}"`] : []))
  return `${lines.join('\n')}\n`
}
