import { toast } from 'sonner'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { useStartCalendarConnection } from './change-connection'
import { useCachedCalendarConnection } from './queries'
import { CALENDAR_CONNECTION_STATUS } from './records'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

export function useShouldOfferCalendarConnection() {
  const { data: connection } = useCachedCalendarConnection()
  return env.GOOGLE_CALENDAR_ENABLED && connection?.status === CALENDAR_CONNECTION_STATUS.notConnected
}

/** Local storage: the user has dismissed the offer, wherever it was made. */
export const getCalendarBannerSkippedKey = (userId: number) => `calendar-banner-skipped:${userId}:2026-10`

/** Leads to the consent page of the provider. The desktop application stays, and hears of the outcome. */
export function useGoogleCalendarConnection() {
  const { mutate, isPending } = useStartCalendarConnection({
    onSuccess: ({ authorizationUrl }) => {
      if (IS_DESKTOP_APP) window.open(authorizationUrl, '_blank', 'noopener,noreferrer')
      else window.location.assign(authorizationUrl)
    },
    onError: () => toast.error(t('settings.calendar.errors.connect')),
  })
  return {
    connect: () => mutate({ client: IS_DESKTOP_APP ? 'desktop' : 'web' }),
    isConnecting: isPending,
  }
}
