import { getApiAddress } from '@/config/backend/api-address'
import { env } from '@/config/environment/env'
// The bundler makes one script of the worker and what it imports.
// oxlint-disable-next-line import/default -- the bundler makes the address
import scriptUrl from '@/service-worker/service-worker?worker&url'
import { IS_DESKTOP_APP, isAuxRenderer } from '@/utils/client-environment'

const SCOPE = '/'

export const isPushSupported = () =>
  typeof window !== 'undefined' &&
  'serviceWorker' in navigator &&
  'PushManager' in window &&
  'Notification' in window

/** The desktop application has reminders of its own. */
export const isWebPushAvailable = () =>
  env.WEB_PUSH_ENABLED &&
  Boolean(env.VAPID_PUBLIC_KEY) &&
  !IS_DESKTOP_APP &&
  !isAuxRenderer() &&
  isPushSupported()

export const registerServiceWorker = () =>
  navigator.serviceWorker.register(serviceWorkerUrl(), {
    scope: SCOPE,
    updateViaCache: 'none',
    // The development server hands out the worker's modules one by one.
    type: import.meta.env.DEV ? 'module' : 'classic',
  })

export const findRegistration = () => navigator.serviceWorker.getRegistration(SCOPE)

/** The worker learns from its own address where the backend is. */
function serviceWorkerUrl(): URL {
  const url = new URL(scriptUrl, location.origin)
  url.searchParams.set('api_origin', getApiAddress().origin)
  return url
}
