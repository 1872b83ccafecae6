import { isUnauthorizedError } from '@/config/backend/api'
import { useRunOnce } from '@/hooks/use-run-once'
import { isCalendarGrantClaimForbiddenError, useClaimCalendarConnection } from '@/services/google-calendar'

/** How Google answered, or why the answer could not be saved. */
export type CalendarOutcome = 'connected' | 'denied' | 'error' | 'signedOut' | 'wrongUser'

type CalendarClaim = {
  claim: string | undefined
  status: 'connected' | 'denied' | 'error'
  isEnabled: boolean
}

/** Saves the connection for the user who is signed in here. Nothing is known until the backend has answered. */
export function useCalendarClaim({ claim, status, isEnabled }: CalendarClaim): CalendarOutcome | undefined {
  const { mutate, isSuccess, error } = useClaimCalendarConnection()
  useRunOnce(() => {
    if (isEnabled && claim && status === 'connected') mutate({ claim })
  })
  if (status !== 'connected') return status
  if (!claim) return 'error'
  if (isSuccess) return 'connected'
  return error ? claimFailureOf(error) : undefined
}

function claimFailureOf(error: Error): CalendarOutcome {
  if (isUnauthorizedError(error)) return 'signedOut'
  return isCalendarGrantClaimForbiddenError(error) ? 'wrongUser' : 'error'
}
