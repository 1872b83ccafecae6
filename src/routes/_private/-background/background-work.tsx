import { useIdentifyUser } from '@/services/analytics'
import { useAttributionTouch } from '@/services/attribution'
import { useTimezoneSync } from '@/services/users'
import { useLiveSessionWork } from './use-live-session-work'

/**
 * What runs behind every signed-in page, from the first one until the sign-out. A new hook goes to its place in
 * this order: who the user is, the visit being recorded, reminders, the browser extension.
 */
export function BackgroundWork() {
  useIdentifyUser()
  useAttributionTouch()
  useTimezoneSync()
  useLiveSessionWork()
  return null
}
