export { formatUsdCents, hasCreditNews, markCreditSeen } from './credit'
export { useReferralSummary, type ReferralSummary } from './queries'
