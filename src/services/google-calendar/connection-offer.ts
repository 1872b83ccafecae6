import { env } from '@/config/environment/env'
import { useCachedCalendarConnection } from './queries'
import { CALENDAR_CONNECTION_STATUS } from './records'

export function useShouldOfferCalendarConnection() {
  const { data: connection } = useCachedCalendarConnection()
  return env.GOOGLE_CALENDAR_ENABLED && connection?.status === CALENDAR_CONNECTION_STATUS.notConnected
}

/** Local storage: the user has dismissed the offer, wherever it was made. */
export const getCalendarBannerSkippedKey = (userId: number) => `calendar-banner-skipped:${userId}:2026-10`
