import { useEffect } from 'react'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'

/** Reports what the visitor gets to see of the invitation, as soon as that is known. */
export function useTrackInvitationViewed(state: 'signed_out' | 'unavailable' | 'joinable' | null) {
  useEffect(() => {
    if (state) track(ANALYTICS_EVENT.TEAM_INVITATION_VIEWED, { state })
  }, [state])
}
