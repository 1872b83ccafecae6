import { env } from '@/config/environment/env'
import { getWebAppOrigin } from '@/config/environment/web-app-origin'
import { readLocal, removeLocal, writeLocal } from '@/utils/storage/local-storage'

const REFERRAL_CODE_KEY = 'referral:code'

export function captureReferralCode(search: URLSearchParams) {
  const code = search.get('ref')
  if (code) writeLocal(REFERRAL_CODE_KEY, code)
}

export const getStoredReferralCode = () => (env.REFERRALS_ENABLED ? readLocal(REFERRAL_CODE_KEY) : null)
export const clearStoredReferralCode = () => removeLocal(REFERRAL_CODE_KEY)

export const buildReferralLink = (code: string) => `${getWebAppOrigin()}/?ref=${code}`
