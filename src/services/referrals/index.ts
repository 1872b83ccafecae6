export { useReferralSummary, type ReferralSummary } from './queries'
