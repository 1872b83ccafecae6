import { readLocal, writeLocal } from '@/utils/storage/local-storage'
import type { ReferralSummary } from './queries'

export const formatUsdCents = (cents: number) => `$${(cents / 100).toFixed(2)}`

const seenKey = (userId: number) => `referral-seen:${userId}`

const earnedSoFar = ({ convertedCount, creditedAmountCents }: ReferralSummary) =>
  `${convertedCount}:${creditedAmountCents}`

/** Whether the user has earned anything since they closed the news about it on this device. */
export const hasCreditNews = (userId: number, summary: ReferralSummary) =>
  summary.convertedCount > 0 && readLocal(seenKey(userId)) !== earnedSoFar(summary)

export const markCreditSeen = (userId: number, summary: ReferralSummary) =>
  writeLocal(seenKey(userId), earnedSoFar(summary))
