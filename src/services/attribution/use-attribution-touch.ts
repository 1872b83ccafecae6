import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { apiClient } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { clearLastTouchAttribution, readLastTouchAttribution } from './touches'

const CAMPAIGN_KEYS = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_content']

const hasAttributionParams = () => {
  const search = new URLSearchParams(window.location.search)
  return CAMPAIGN_KEYS.some((key) => search.has(key))
}

const withoutUtmParams = <Search extends object>(search: Search): Search => ({
  ...search,
  ...Object.fromEntries(CAMPAIGN_KEYS.map((key) => [key, undefined])),
})

/** Tells the backend once which campaign brought a signed-in clinician back, and cleans the address. */
export function useAttributionTouch() {
  const router = useRouter()
  useEffect(() => {
    const touch = readLastTouchAttribution()
    if (touch) {
      // What fails is tried again on the next page load.
      apiClient
        .post('me/attribution-touches', toSnakeCaseKeys(touch))
        .then(clearLastTouchAttribution, () => {})
    }
    if (hasAttributionParams()) {
      void router.navigate({ to: '.', search: withoutUtmParams, hash: true, replace: true })
    }
  }, [router])
}
