import type { PostHog } from 'posthog-js/dist/module.slim.no-external'
import { afterFirstPaint } from '@/utils/after-first-paint'
import { env } from './env'

/** Product analytics loads after the first screen. What is asked of it before that waits here, in order. */

type Task = (client: PostHog) => void

const LOCAL_HOSTS = ['localhost', '127.0.0.1', '[::1]']

export const isAnalyticsEnabled =
  Boolean(env.POSTHOG_API_KEY) && !LOCAL_HOSTS.includes(globalThis.location?.hostname ?? '')

let client: PostHog | undefined
let waiting: Task[] | undefined = isAnalyticsEnabled ? [] : undefined

export function withProductAnalytics(task: Task) {
  if (client) task(client)
  else waiting?.push(task)
}

export async function loadProductAnalytics() {
  if (!isAnalyticsEnabled || !env.POSTHOG_API_KEY) return
  try {
    await afterFirstPaint()
    const { startProductAnalytics } = await import('./analytics-client')
    client = startProductAnalytics(env.POSTHOG_API_KEY)
    for (const task of waiting ?? []) task(client)
  } catch {
    // Offline, or blocked by the browser: this page reports nothing.
  }
  waiting = undefined
}
