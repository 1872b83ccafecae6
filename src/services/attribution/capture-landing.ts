import {
  isTagManagerEnabled,
  loadTagManager,
  loadTagManagerFallback,
  mayTagManagerRead,
} from '@/config/analytics/tag-manager'
import { env } from '@/config/environment/env'
import { captureReferralCode } from './referral-code'
import { captureFirstTouch, captureLastTouch, captureLastTouchContent } from './touches'

/** Keeps what the address says about where the visitor came from. Once a page load, before the router changes it. */
export function captureLanding() {
  const search = new URLSearchParams(window.location.search)
  captureFirstTouch(search)
  captureLastTouchContent(search)
  captureLastTouch(search)
  captureReferralCode(search)
  if (isTagManagerEnabled && env.GTM_CONTAINER_ID && mayTagManagerRead(search)) {
    loadTagManager(env.GTM_CONTAINER_ID)
    loadTagManagerFallback(env.GTM_CONTAINER_ID)
  }
}
