import { IS_DESKTOP_APP, isMobileWeb } from '@/utils/client-environment'
import { env } from './env'

export const CLIENT_PERSONA = {
  DESKTOP_WEB: 'desktop_web',
  MOBILE_WEB: 'mobile_web',
  DESKTOP_APP: 'desktop_app',
} as const
export type ClientPersona = (typeof CLIENT_PERSONA)[keyof typeof CLIENT_PERSONA]

const PERSONA_BY_SEARCH_VALUE = new Map<string | null, ClientPersona>([
  ['desktop-web', CLIENT_PERSONA.DESKTOP_WEB],
  ['mobile-web', CLIENT_PERSONA.MOBILE_WEB],
  ['desktop-app', CLIENT_PERSONA.DESKTOP_APP],
])

/** Outside production the address can force a persona (`?persona=mobile-web`), to try its screens anywhere. */
const forcedPersona =
  env.APP_ENV === 'production' || typeof window === 'undefined'
    ? undefined
    : PERSONA_BY_SEARCH_VALUE.get(new URLSearchParams(window.location.search).get('persona'))

export function getClientPersona(): ClientPersona {
  if (forcedPersona) return forcedPersona
  if (IS_DESKTOP_APP) return CLIENT_PERSONA.DESKTOP_APP
  return isMobileWeb() ? CLIENT_PERSONA.MOBILE_WEB : CLIENT_PERSONA.DESKTOP_WEB
}

export const isDesktopApp = () => getClientPersona() === CLIENT_PERSONA.DESKTOP_APP
