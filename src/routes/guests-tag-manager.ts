import {
  isTagManagerEnabled,
  isTagManagerHere,
  loadTagManager,
  loadTagManagerFallback,
  mayTagManagerRead,
} from '@/config/analytics/tag-manager'
import { env } from '@/config/environment/env'
import { getAuthStoreState } from '@/services/auth'
import { canStoreLocally } from '@/utils/storage/local-storage'

// Whoever edits the tag manager's container can have everything on the page read: it works for guests alone.

/** To be asked once a page load, before the router changes the address. */
export function loadTagManagerForGuest() {
  if (!isTagManagerEnabled || !env.GTM_CONTAINER_ID || getAuthStoreState().isAuthenticated) return
  if (!mayTagManagerRead(new URLSearchParams(window.location.search))) return
  // A page that forgets the sign-in would load it again after each one.
  if (!canStoreLocally()) return
  loadTagManager(env.GTM_CONTAINER_ID)
  loadTagManagerFallback(env.GTM_CONTAINER_ID)
}

/** What was loaded lives as long as its page, so somebody who has signed in gets a new one. */
export async function leaveTagManagerBehind(href: string) {
  if (!isTagManagerHere()) return
  window.location.replace(href)
  await new Promise(() => {})
}
