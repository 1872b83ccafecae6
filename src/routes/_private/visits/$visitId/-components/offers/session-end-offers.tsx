/*
 * Picks one offer in a fixed order: desktop app, browser extension, then calendar, whose component
 * may still render nothing.
 */
import type { VisitDetail } from '@/services/visits'
import { SessionEndCalendarOffer } from './session-end-calendar-offer'
import { SessionEndDesktopOffer, useSessionEndDesktopOffer } from './session-end-desktop-offer'
import { SessionEndExtensionOffer, useSessionEndExtensionOffer } from './session-end-extension-offer'

/** What would make the next session easier: one thing at a time. */
export function SessionEndOffers({ visit }: { visit: VisitDetail }) {
  // Both hooks run before the first return, so that React meets the same hooks on each render.
  const desktopOffer = useSessionEndDesktopOffer(visit)
  const isExtensionOffered = useSessionEndExtensionOffer(visit)
  if (desktopOffer.isOffered) return <SessionEndDesktopOffer onDismiss={desktopOffer.dismiss} />
  return isExtensionOffered ? <SessionEndExtensionOffer /> : <SessionEndCalendarOffer visit={visit} />
}
