/*
 * Reports product analytics as enabled when a key is set and the host is not local, and imports
 * the client only inside the loader.
 */
import { lateLibrary } from '@/utils/drawing/late-library'
import { env } from '../environment/env'

const LOCAL_HOSTS = ['localhost', '127.0.0.1', '[::1]']

export const isAnalyticsEnabled =
  Boolean(env.POSTHOG_API_KEY) && !LOCAL_HOSTS.includes(globalThis.location?.hostname ?? '')

export const productAnalytics = lateLibrary(async () => {
  const { startProductAnalytics } = await import('./client')
  return startProductAnalytics(env.POSTHOG_API_KEY ?? '')
})
