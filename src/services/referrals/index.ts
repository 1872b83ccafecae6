export { useReferralSummary } from './queries'
