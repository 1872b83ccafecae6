import { useEffect, useRef } from 'react'
import { readRecord } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import { getClientPersona } from '@/config/environment/client-persona'
import { queryClient } from '@/config/queries/query-client'
import { getBaaCoverage, hasEveryAgreement, isBaaBlocking, withClinicBaaCovered } from '@/services/agreements'
import { skipNewFeaturesAnnouncement } from '@/services/announcements'
import { currentUserSchema, replaceMe, useMe, userQueries, type CurrentUser } from '@/services/users'

const isOnboardingFinishEligible = (user: CurrentUser) =>
  !user.onboardingCompleted &&
  !isBaaBlocking(getBaaCoverage(user)) &&
  hasEveryAgreement(withClinicBaaCovered(user))

/** Tells the backend that nothing is left to set up. Nothing in the product is news to somebody so new. */
async function reportOnboardingFinished(): Promise<void> {
  const progress = { action: 'finished', surface: getClientPersona() }
  const user = await readRecord(currentUserSchema, apiClient.post('me/onboarding/progress', progress))
  if (user.onboardingCompleted) skipNewFeaturesAnnouncement(user.id)
  await queryClient.cancelQueries({ queryKey: userQueries.me.queryKey })
  replaceMe(user)
}

/** Reports it once for each user, as soon as they have accepted every agreement. */
export function useOnboardingFinishedReport() {
  const { data: eligibleUserId } = useMe({
    select: (user) => (isOnboardingFinishEligible(user) ? user.id : null),
  })
  const reportedFor = useRef<number>(undefined)
  useEffect(() => {
    if (typeof eligibleUserId !== 'number' || reportedFor.current === eligibleUserId) return
    reportedFor.current = eligibleUserId
    reportOnboardingFinished().catch(() => {})
  }, [eligibleUserId])
}
