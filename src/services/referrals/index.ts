export { formatUsdCents, hasCreditNews, markCreditSeen } from './credit'
export { referralInviteFormSchema } from './invite-form'
export { useReferralSummary, useSendReferralInvitation, type ReferralSummary } from './queries'
