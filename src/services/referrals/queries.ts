import { queryOptions } from '@tanstack/react-query'
import { z } from 'zod'
import { unread } from '@/config/backend/answers'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { apiClient } from '@/config/backend/api'
import { useDomainMutation, useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { env } from '@/config/environment/env'
import { createQueryKeys } from '@/config/queries/query-keys'

const referralSummarySchema = z.object({
  referralCode: z.string(),
  registeredCount: z.number(),
  convertedCount: z.number(),
  pendingCount: z.number(),
  pendingAmountCents: z.number(),
  creditedAmountCents: z.number(),
  /** Null for those who earn none. */
  ...unread({ availableCreditCents: z.number().nullable() }),
})
export type ReferralSummary = z.infer<typeof referralSummarySchema>

const summaryQuery = queryOptions<ReferralSummary>({
  queryKey: createQueryKeys('referrals', { summary: null }).summary,
  queryFn: async ({ signal }) => {
    const { data } = await apiClient.get('referrals/summary', { signal })
    return referralSummarySchema.parse(data.data)
  },
})

/** The user's own referral code and what came of it. Never asked for while referrals are switched off. */
export const useReferralSummary = (extras?: QueryExtras<ReferralSummary>) =>
  useDomainQuery(summaryQuery, { ...extras, enabled: env.REFERRALS_ENABLED && (extras?.enabled ?? true) })

async function sendReferralInvitation(email: string): Promise<void> {
  await apiClient.post('referrals/invitations', { email })
}

export const useSendReferralInvitation = () =>
  useDomainMutation(sendReferralInvitation, {
    onSuccess: () => track(ANALYTICS_EVENT.REFERRAL_INVITATION_SENT),
  })
