import type { VisitDetail } from '@/services/visits'
import { SessionEndCalendarOffer } from './session-end-calendar-offer'
import { SessionEndDesktopOffer, useSessionEndDesktopOffer } from './session-end-desktop-offer'

/** What would make the next session easier: one thing at a time. */
export function SessionEndOffers({ visit }: { visit: VisitDetail }) {
  const desktopOffer = useSessionEndDesktopOffer(visit)
  return desktopOffer.isOffered ? (
    <SessionEndDesktopOffer onDismiss={desktopOffer.dismiss} />
  ) : (
    <SessionEndCalendarOffer visit={visit} />
  )
}
