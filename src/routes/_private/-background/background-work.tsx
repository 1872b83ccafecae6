import { useAttributionTouch } from '@/services/attribution'

/**
 * What runs behind every signed-in page, from the first one until the sign-out. Add a hook at its place in this
 * order: whom the events are about, what the address says, the visit being recorded, reminders, the extension.
 */
export function BackgroundWork() {
  useAttributionTouch()
  return null
}
