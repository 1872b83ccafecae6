import {
  BROWSER_EXTENSION_PLATFORM_PARAM,
  BROWSER_EXTENSION_START_PARAM,
  BROWSER_EXTENSION_START_VALUE,
} from '@/services/browser-extension/constants'
import type { CallPlatform } from '@/services/browser-extension/types'
import { HALVEND_APP_URL } from '../../shared/config'

/** Opens the application with something to do, which the page drops from its address once it is done. */
export const appLink = (query: Record<string, string>) =>
  `${HALVEND_APP_URL}/?${new URLSearchParams(query).toString()}`

/** Offers a session for the call, however long the clinician takes to sign in. */
export const callStartLink = (platform: CallPlatform) =>
  appLink({
    [BROWSER_EXTENSION_START_PARAM]: BROWSER_EXTENSION_START_VALUE,
    [BROWSER_EXTENSION_PLATFORM_PARAM]: platform,
  })
