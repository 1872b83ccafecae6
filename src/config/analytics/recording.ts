import type { PostHog } from 'posthog-js/dist/module.slim.no-external'
import { isAuxRenderer } from '@/utils/client-environment'
import { isAnalyticsEnabled, productAnalytics } from './product'
import { env } from '../environment/env'

/** The screens that show no patient data. */
const RECORDED_PATHS = [
  '/login',
  '/register',
  '/forgot-password',
  '/landing',
  '/settings',
  '/note-templates',
  '/resource-center',
]

export function isRecordedPath(path: string) {
  if (env.POSTHOG_RECORD_CLINICAL) return true
  if (isAuxRenderer()) return false
  return RECORDED_PATHS.some((recorded) => path === recorded || path.startsWith(`${recorded}/`))
}

let isRecording = false

/** Switches the session replay on or off, as the path allows. */
export function updateSessionRecording(path: string) {
  const mayRecord = isRecordedPath(path)
  if (!isAnalyticsEnabled || mayRecord === isRecording) return
  isRecording = mayRecord
  productAnalytics.use((client) => {
    if (mayRecord) void startRecording(client)
    else client.stopSessionRecording()
  })
}

async function startRecording(client: PostHog) {
  try {
    // The recorder comes with our own pages, never from the analytics service.
    await import('posthog-js/dist/posthog-recorder')
  } catch {
    return // offline
  }
  // The user may have gone on to a patient while it loaded.
  if (isRecording) client.startSessionRecording()
}
