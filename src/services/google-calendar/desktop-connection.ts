import { useEffect } from 'react'
import { toast } from 'sonner'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { useDesktopClaims } from '@/services/desktop-app'
import { useClaimCalendarConnection } from './change-connection'
import { isCalendarGrantClaimForbiddenError } from './failures'
import { invalidateCalendarDerivedQueries, refreshCalendarConnection } from './refresh'

const shellWithCalendar = () => (env.GOOGLE_CALENDAR_ENABLED ? desktopBridge() : undefined)

const claimId = (claim: string) => claim

/** Finishes in the desktop application what the consent page in the system browser began. */
export function useDesktopCalendarClaim() {
  const { mutate } = useClaimCalendarConnection({
    onError: (error) => {
      const isOtherUser = isCalendarGrantClaimForbiddenError(error)
      toast.error(t(`calendarResult.desktopClaim.${isOtherUser ? 'wrongUser' : 'error'}`))
    },
  })
  useDesktopClaims(shellWithCalendar()?.onCalendarClaim, claimId, (claim) => mutate({ claim }))
}

export const useDesktopCalendarConnectedListener = () =>
  useEffect(
    () =>
      shellWithCalendar()?.onCalendarConnected(() => {
        void refreshCalendarConnection()
        invalidateCalendarDerivedQueries()
      }),
    [],
  )
