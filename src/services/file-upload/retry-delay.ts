import { isRateLimited } from '@/config/backend/api'

const MAX_RETRIES = 5
const FIRST_DELAY_MS = 2_000
const MAX_DELAY_MS = 60_000

/** How long to wait before the next try; null when the failure is final. */
export function getRetryDelay(failure: unknown, retries: number): number | null {
  if (!isRateLimited(failure) || retries >= MAX_RETRIES) return null
  const seconds = Number(failure.response?.headers['retry-after'])
  const delayMs = seconds > 0 && Number.isFinite(seconds) ? seconds * 1_000 : FIRST_DELAY_MS * 2 ** retries
  return Math.min(delayMs, MAX_DELAY_MS)
}
