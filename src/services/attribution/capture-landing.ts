import { captureReferralCode } from './referral-code'
import { captureFirstTouch, captureLastTouch, captureLastTouchContent } from './touches'

/** Keeps what the address says about where the visitor came from. Once a page load, before the router changes it. */
export function captureLanding() {
  const search = new URLSearchParams(window.location.search)
  captureFirstTouch(search)
  captureLastTouchContent(search)
  captureLastTouch(search)
  captureReferralCode(search)
}
