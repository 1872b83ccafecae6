/*
 * Suggests connecting a calendar after a session, but only for a patient with more than one visit.
 * The conditions that need no visit list are worked out first and passed on as the switch for its
 * query, so the list is asked for only where its answer can still matter. The banner is a
 * component of its own, which ties its shown event to being rendered rather than to the check.
 */
import { CalendarConnectPrompt } from '@/components/google-calendar/calendar-connect-prompt'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useRunOnce } from '@/hooks/use-run-once'
import { t } from '@/i18n'
import { getCalendarBannerSkippedKey, useShouldOfferCalendarConnection } from '@/services/google-calendar'
import { useUserLocalFlag } from '@/services/users'
import { useVisitList, type VisitDetail } from '@/services/visits'

const ENTRY_POINT = 'session_end'

/** For a patient who comes back: the next visits could be in the calendar. */
export function SessionEndCalendarOffer({ visit }: { visit: VisitDetail }) {
  const dismissal = useUserLocalFlag(getCalendarBannerSkippedKey)
  const isNotConnected = useShouldOfferCalendarConnection()
  const isEligible = isNotConnected && !visit.isLinkedToCalendarEvent && dismissal.isReady && !dismissal.isSet
  const hasOtherVisits = usePatientHasOtherVisits(visit, isEligible)
  return isEligible && hasOtherVisits ? <Offer onDismiss={dismissal.set} /> : null
}

/**
 * Without a patient the filter would be undefined and no longer narrow the list, so the query
 * stays off.
 */
function usePatientHasOtherVisits({ patientId }: Pick<VisitDetail, 'patientId'>, enabled: boolean) {
  const { data: visits } = useVisitList(
    { filter: { patientId: patientId ?? undefined }, perPage: 2 },
    { enabled: enabled && patientId !== null },
  )
  // The visit on screen counts too, so another one exists only from two rows on. While the list is
  // loading the answer is no.
  return visits !== undefined && visits.data.length > 1
}

function Offer({ onDismiss }: { onDismiss: () => void }) {
  useRunOnce(() => track(ANALYTICS_EVENT.CALENDAR_OFFER_SHOWN, { entry_point: ENTRY_POINT }))
  return (
    <CalendarConnectPrompt
      title={t('visits.sessionEndCalendarOffer.title')}
      description={t('visits.sessionEndCalendarOffer.description')}
      onDismiss={() => {
        track(ANALYTICS_EVENT.CALENDAR_OFFER_DISMISSED, { entry_point: ENTRY_POINT })
        onDismiss()
      }}
    />
  )
}
