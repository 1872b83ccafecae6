import type { Release } from './release.ts'

/** Each channel's links, and the settings that its pages are built with. */
export const CHANNELS: Record<string, { scheme: string; pages: string }> = {
  production: { scheme: 'halvend', pages: 'production' },
  staging: { scheme: 'halvend-stage', pages: 'staging' },
  develop: { scheme: 'halvend-dev', pages: 'development' },
}

/** Addresses come from the deployment, as environment variables of the same names. */
const ADDRESSES = ['WEB_LOGIN_URL', 'SUPPORT_URL']

/** Without them an installed copy would lead to addresses of the developer's own machine. */
export const findMissingAddresses = (channel: string, environment: NodeJS.ProcessEnv): string[] =>
  channel === 'develop' ? [] : ADDRESSES.filter((name) => !environment[name])

/** What the shell reads before anything else. */
export function environmentFile(release: Release, environment: NodeJS.ProcessEnv): string {
  const settings: Record<string, string | undefined> = {
    APP_CHANNEL: release.channel,
    DEEP_LINK_SCHEME: release.scheme,
    BUILD_TARGET: release.platform === 'darwin' ? 'mac' : 'win',
    UPDATE_SITE_URL: release.updateSite,
    ...Object.fromEntries(ADDRESSES.map((name) => [name, environment[name]])),
  }
  const lines = Object.entries(settings).flatMap(([name, value]) => (value ? [`${name}=${value}`] : []))
  return `${lines.join('\n')}\n`
}
