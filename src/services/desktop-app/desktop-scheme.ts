import { env } from '@/config/environment/env'

/** The address scheme that the desktop application of each environment registers. */
const DESKTOP_SCHEME_BY_ENV: Record<(typeof env)['APP_ENV'], string> = {
  local: 'halvend-dev',
  development: 'halvend-dev',
  staging: 'halvend-stage',
  production: 'halvend',
}

export const getDesktopScheme = () => DESKTOP_SCHEME_BY_ENV[env.APP_ENV]
